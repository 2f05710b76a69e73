/** Some hosts have no page. File functions do nothing there. */
const hasPage = (): boolean => typeof document !== 'undefined';

/** Lets the player choose a file of the given types, such as ".json" or "image/*". Returns undefined if the player cancels. */
export function chooseFile(kinds: string): Promise<File | undefined> {
  if (!hasPage()) return Promise.resolve(undefined);
  const input = Object.assign(document.createElement('input'), { type: 'file', accept: kinds });
  return new Promise((resolve) => {
    input.addEventListener('change', () => resolve(input.files?.[0]));
    input.addEventListener('cancel', () => resolve(undefined));
    input.click();
  });
}

/** Downloads the content of an address as a file. */
export function saveFile(name: string, address: string): void {
  if (hasPage()) Object.assign(document.createElement('a'), { href: address, download: name }).click();
}
