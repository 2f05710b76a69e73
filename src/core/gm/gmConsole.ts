import type { RequestId } from '../../net/protocol/messages';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { server } from '../modules/server';

const open = (name: string) => (): void => {
  GameModules.ViewManager.open(registry.find(name));
};

/** The list of messages lies in a higher room; the compiler compares. */
const GM_LINE: typeof RequestId.gmLine = 100;

/** Command words that the client answers itself. */
const LOCAL: Record<string, (argument: string | undefined) => void> = {
  guide: (id) => Number(id) && GameModules.GuideUtil?.Start(Number(id)),
  rewardTest: (count) => {
    const many = Number.parseInt(count ?? '', 10) || 1;
    const rewards = Array.from({ length: Math.max(0, many) }, (_, i) => ({ type: 0, id: 1, count: i + 1 }));
    GameModules.ViewManager.open(registry.get('GetRewardView'), rewards);
  },
  hideUI: (group) => registry.get('GMModel')?.onHideMainUI(Number.parseInt(group ?? '', 10)),
  mineEditor: open('MineEditorPanel'),
  battleEditor: open('EditorBattleView'),
  roleSpine: open('DisguiseFashionToolView'),
  tfBattle: open('TeamFightTestBattlePanel'),
  flappyManEditor: open('FlappyManEditorView'),
  valhallaMapEditor: open('ValhallaEditorTactical'),
  // Windows that nothing in the game opens.
  role: open('RoleMainWin'),
  glory: open('GloryMainPanel'),
  skins: open('EquipFashionView'),
  attrs: () => GameModules.ViewManager.open(registry.find('HeroInfoAttrView'), GameModules.RoleModel.getAllAttr()),
};

/** What the server has against a line; nothing when it has done it. */
const askServer = (line: string): Promise<string | undefined> =>
  new Promise((resolve) => {
    const refused = (refusal?: { msg?: string }): void => {
      const why = refusal?.msg ?? '';
      if (why) GameModules.UserTips?.showTips(why);
      resolve(why || 'refused');
    };
    server.Rpc(GM_LINE, { cmd: line }, () => resolve(undefined), undefined, refused, resolve);
  });

/** Runs a line of the GM console. What is not answered here goes to the server, which checks the right of the account. */
GameModules.gm = async (line) => {
  const [word, argument] = line.split(' ');
  if (!Object.hasOwn(LOCAL, word)) return askServer(line);
  LOCAL[word](argument);
  return undefined;
};
