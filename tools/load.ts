/** Loads a module by its path instead of an import: a feature of the local server or a part of the sample content. */
// biome-ignore lint/suspicious/noExplicitAny: whoever loads it knows what is in it
export const load = (file: URL): Promise<any> => import(file.href);
