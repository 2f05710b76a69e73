/** Whether an id belongs to a real player. Bots have shorter ids. */
export const isPlayer = (id: string | undefined): id is string => id?.length === 24;
