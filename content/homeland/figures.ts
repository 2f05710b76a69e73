/** Skeletons of visitors and workers. */
export const figures = [...Array.from({ length: 7 }, (_, i) => `sp_npc_homeland_${i + 1}`), 'sp_npc_homeland_worker'];
