import { resources } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { completeTable } from '../forms/complete';
import { splitTables } from './packed';
import type { Tables } from './rows';
import { defineTable } from './tables';

/** All configuration tables. Each is a member with the name of the table. */
export class GlobalConfig {
  static readonly ins = new GlobalConfig() as GlobalConfig & Tables;

  /** Loads the tables and texts that are needed before the login. */
  static async loadStartTables(): Promise<void> {
    if (resources.has('start_tables_json')) Object.assign(GlobalConfig.ins, await resources.load('start_tables_json'));
  }

  /** Loads all tables, once per run. Each table is unpacked on its first access. */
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

  /** Splits a resource into its packed tables by name. Of a damaged file, returns the undamaged tables. */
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
        const called = name.replace(/_json$/, '');
        return [called, completeTable(called, table)];
      }),
    );
    Object.assign(GlobalConfig.ins, Object.fromEntries(tables));
  }
}
