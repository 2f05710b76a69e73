/** Text ids of the boards, with the first one of each kind. */
export const TEXT = 30_127_000;
export const [HINTS, THINGS, LINKS, BOARDS, ELEMENTS] = [TEXT, TEXT + 20, TEXT + 40, TEXT + 50, TEXT + 60];
export const [ENTRIES, ECHOES, ERRANDS, SKILLS, SKILL_TEXTS] = [
  TEXT + 100,
  TEXT + 160,
  TEXT + 200,
  TEXT + 300,
  TEXT + 400,
];
