// Time to recompute the attributes of a fully upgraded account after a change: node --import @oxc-node/core/register
// bench/attributes.ts
import '../src/engine/headless';

/**
 * These imports run one after another, and only once the headless import above has finished.
 */
const { frame } = await import('../src/engine');
const features = await import('../src/features');
const { GameModules } = await import('../src/core/modules/GameModules');
const { SeededRandom } = await import('../src/core/random/SeededRandom');
const { allRows, maxLevel, maxStar } = await import('../src/growth/curios/rules');
const { HttpLogic } = await import('../src/net/http/HttpLogic');
const { SocketClient, SocketState } = await import('../src/net/socket/SocketClient');
const { sources } = await import('../src/role/attributes/sources');
const { startUi } = await import('../src/ui/testStage');
const { startInProcess } = await import('../sandbox/testing/inProcess');
const { systemsOpenTo } = await import('../sandbox/unlock');
const { gather } = await import('../tools/build/gather');

const { judge, reference } = await import('./reference');

const [LEVEL, LIVES, ROUNDS] = [100, 40, 300];
const say = console.info;
// Silences everything logged with console.log from here on. `say` still prints because it holds
// console.info.
console.log = () => {};

const { tables, languages } = await gather();
startUi(features, { ...tables, LanguageConfig: languages });
GameModules.InitConfig();
const server = startInProcess({ tables });

/**
 * Connects and plays frames until the socket is verified, for at most 500 passes, then 20 more for
 * the messages that follow the login.
 */
async function enter(): Promise<void> {
  const client = SocketClient.ins();
  client.connect('127.0.0.1:1');
  for (let i = 0; i < 500 && client.GetSocketState() !== SocketState.Verified; i++) await pass();
  for (let i = 0; i < 20; i++) await pass();
}
/**
 * Moves the engine's clock by 50 ms, but waits only about 1 ms of real time, in which pending
 * callbacks of client and server can run.
 */
async function pass(): Promise<void> {
  frame.advance(50, 50);
  await new Promise((resolve) => setTimeout(resolve, 1));
}

const http = HttpLogic.getInst();
await http.RegisterAccount('veteran', 'secret1');
await http.AccountUserLogin('veteran', 'secret1');
await enter();

/** The account gets the items of forty players of this level, and every curio at its highest level. */
const chance = new SeededRandom(7);
/**
 * Skips players without an account, so this finds the one registered above.
 */
const { id } = server.players.values().find(({ account }) => account)!;
// The client leaves before the server changes the player, and enters again below, so that it
// starts from the upgraded state.
SocketClient.ins().close();
await pass();
server.step(id, (context) => {
  const { player } = context;
  player.level = LEVEL;
  player.role.kungfuId = 1;
  player.unlock.unlocked = systemsOpenTo(context);
  // Features without `settle` are skipped. The seeded generator makes the same choices in each
  // run, which keeps timings comparable.
  for (let i = 0; i < LIVES; i++) for (const { settle } of server.features) settle?.(context, () => chance.nextVal());
  player.curios.owned = allRows(tables).map((row) => ({
    id: row.id,
    level: maxLevel(tables, row),
    star: maxStar(tables, row),
  }));
});
await enter();

/** Includes the change itself and its effects on the tasks of curios. */
function measure(...slots: number[]): number {
  // Only the two calls between the clock readings count. The reference work before them and the
  // frame after them, which handles what the change has left to do, stay outside.
  const times = Array.from({ length: ROUNDS }, () => {
    reference(1);
    const start = performance.now();
    GameModules.RoleModel.changeAttr(...slots);
    GameModules.CuriosModel.taskCheck();
    const took = performance.now() - start;
    frame.advance(16, 16);
    return took;
  });
  // The minimum is the round least disturbed by garbage collection and other load.
  return Math.min(...times);
}

const { artifacts, bloodlines, gems, pets, curios } = server.players.get(id)!;
say(
  `${artifacts.artifacts.length} artifacts, ${bloodlines.bloodlines.length} bloodlines, ${gems.gems.length} gems, ` +
    `${pets.pets.length} pets, ${curios.owned.length} curios, power ${GameModules.RoleModel.calAllPower()}`,
);
const given = GameModules.RoleModel.getModelAttr();
// Sources that give this account no attributes are left out, since they would only measure an
// empty change.
for (const slot of sources()) {
  const count = Object.keys(given[slot] ?? {}).length;
  if (count) say(`  source ${String(slot).padStart(2)}: ${measure(slot).toFixed(3)} ms, ${count} attributes`);
}
judge('All sources together', measure(), 2.6);
process.exit();
