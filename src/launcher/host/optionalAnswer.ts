/**
 * Asks the host for something that the player can do without. If the host fails or takes too long, the game goes on.
 * `ms` is the longest wait.
 */
export async function optionalAnswer(ask: () => Promise<unknown>, ms: number): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise((goOn) => {
    timer = setTimeout(goOn, ms);
  });
  try {
    await Promise.race([ask(), late]);
  } catch (error) {
    console.error(error);
  }
  clearTimeout(timer);
}
