/** Loads a module by its URL: a feature of the local server or a part of the sample content. */
// biome-ignore lint/suspicious/noExplicitAny: the type depends on the module
export const load = (file: URL): Promise<any> => import(file.href);
