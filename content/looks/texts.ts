/**
 * Supplies one message, stored under its text id.
 */
export const texts: Record<number, string> = {
  30020158: '获得了新的外观，现在就换上吗？',
};
