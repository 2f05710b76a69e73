/** Reads the sample data of a feature's windows, which the test of all windows uses. */
// biome-ignore lint/suspicious/noExplicitAny: as with `load`
export const loadSamples = (file: URL): Promise<any> => import(file.href);
