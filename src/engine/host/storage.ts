const memory = new Map<string, string>();

function ofPage(): Storage | undefined {
  try {
    return globalThis.localStorage;
  } catch {
    return undefined;
  }
}

/** Persistent storage for texts. On hosts without storage, they are kept until the program ends. */
export const storage = {
  /** Whether the texts are still there after a reload. Browsers can forbid that, for example to games in the frame of another site. */
  get isLasting(): boolean {
    return !!ofPage();
  },

  getItem(key: string): string | null {
    const page = ofPage();
    return page ? page.getItem(key) : (memory.get(key) ?? null);
  },

  /** Returns false if the storage is full. */
  setItem(key: string, value: string): boolean {
    const page = ofPage();
    try {
      if (page) page.setItem(key, value);
      else memory.set(key, value);
      return true;
    } catch (error) {
      console.warn(`Not stored: ${key}`, error);
      return false;
    }
  },

  removeItem(key: string): void {
    ofPage()?.removeItem(key);
    memory.delete(key);
  },

  clear(): void {
    ofPage()?.clear();
    memory.clear();
  },
};
