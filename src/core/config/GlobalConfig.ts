import { resources } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import type { Tables } from './rows';
import { defineTable, splitTables } from './tables';

/** All tables that designers edit, each a member named after it. */
export class GlobalConfig {
  static readonly ins = new GlobalConfig() as GlobalConfig & Tables;

  /** Brings all tables in, once a run. Packed ones stay packed until they are read. */
  static async DecompressZip(callback: (result: number) => void): Promise<void> {
    const start = performance.now();
    if (AppInfo.LOCAL_DEBUG && !resources.has('config_bin')) await GlobalConfig.loadPlainTables();
    else {
      const tables = await GlobalConfig.analyseZip('config_bin');
      const language = (await GlobalConfig.analyseZip('config_lang_bin')).get('LanguageConfig');
      if (language) tables.set('LanguageConfig', language);
      for (const [name, body] of tables) defineTable(GlobalConfig.ins, name, body);
    }
    callback(1);
    console.log(`配置解析完成 耗时:${Math.round(performance.now() - start)}`);
  }

  /** The packed tables of a resource, by name; of a damaged one those that are whole. */
  static async analyseZip(name: string): Promise<Map<string, Uint8Array>> {
    const tables = new Map<string, Uint8Array>();
    const file = await resources.load(name);
    try {
      splitTables(file, tables);
    } catch (error) {
      resources.report(name, error);
    }
    resources.destroy(name);
    return tables;
  }

  private static async loadPlainTables(): Promise<void> {
    const tables = await Promise.all(
      resources.groupItems('config').map(async ({ name }) => {
        const table = (await resources.tryLoad(name)) ?? {};
        delete table['#'];
        return [name.replace(/_json$/, ''), table];
      }),
    );
    Object.assign(GlobalConfig.ins, Object.fromEntries(tables));
  }
}
