/** Reads a module that is found by its place, not by an import: a feature of the local server, a part of the sample world. */
// biome-ignore lint/suspicious/noExplicitAny: whoever loads it knows what is in it
export const load = (file: URL): Promise<any> => import(file.href);
