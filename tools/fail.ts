/** Ends a command with a message for its user, without a stack trace. */
export function fail(why: string): never {
  console.error(why);
  process.exit(1);
}
