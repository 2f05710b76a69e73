/** Reads what the windows of a feature open with in the test that tries them all. */
// biome-ignore lint/suspicious/noExplicitAny: as with `load`
export const loadSamples = (file: URL): Promise<any> => import(file.href);
