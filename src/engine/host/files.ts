/** Some hosts have no page, and so no files: nothing happens there. */
const hasPage = (): boolean => typeof document !== 'undefined';

/** Lets a person choose a file of some kinds, such as ".json" or "image/*". Nothing when he does not want to. */
export function chooseFile(kinds: string): Promise<File | undefined> {
  if (!hasPage()) return Promise.resolve(undefined);
  const input = Object.assign(document.createElement('input'), { type: 'file', accept: kinds });
  return new Promise((resolve) => {
    input.addEventListener('change', () => resolve(input.files?.[0]));
    input.addEventListener('cancel', () => resolve(undefined));
    input.click();
  });
}

/** Hands a person what lies at an address, as a file to keep. */
export function saveFile(name: string, address: string): void {
  if (hasPage()) Object.assign(document.createElement('a'), { href: address, download: name }).click();
}
