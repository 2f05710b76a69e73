import { GameModules } from '../../../src/core/modules/GameModules';
import { registry } from '../../../src/core/modules/registry';
import { setFrameRateSetting } from '../../../src/core/util/userSettings';
import { LayerManager } from '../../../src/core/view/LayerManager';
import { type DisplayObject, TextInput } from '../../../src/engine';
import { HttpLogic } from '../../../src/net/http/HttpLogic';
import type { Player } from '../../core/records';
import type { Server } from '../../core/Server';
import { readBuiltFiles } from '../builtFiles';
import { joinServer } from '../inProcess';
import { openGame } from '../mainScreen';
import { type Client, enterGame, type Playing, startClient } from '../playing';
import type { Place } from '../robot/Finger';
import { FIGURE, MAIN, QUESTION } from '../robot/names';
import { controlsIn, middleOf, nameOf, partsIn, wordsOf } from '../robot/screen';
import { Traveller } from '../robot/Traveller';
import { TestPlayer } from '../TestPlayer';

/** What all people in a test share. */
export interface Meeting {
  server: Server;
  clients: Client[];
  pass: Playing['pass'];
}

/** Password of the accounts of `TestPlayer`. */
const PASSWORD = 'secret1';
/** Time in seconds until the game has connected again and shows the main screen. */
const RETURN = 8;

/** Name and caption of a control, such as "RewardTaskItem.btnTrack 前往". Figures on a map have their names beside them. */
function titleOf(part: DisplayObject): string {
  const name = nameOf(part);
  return `${name} ${wordsOf(FIGURE.test(name) ? part.parent! : part)}`;
}

async function createPlayer(server: Server, name: string): Promise<void> {
  const player = await TestPlayer.enter(server, name);
  server.step(player.player.id, (context) => Object.assign(context.player, { name, renamed: 1 }));
  player.leave();
}

/** A player with a client of his own, which runs beside others in this program. He reads and touches his own stage. */
export class Person extends Traveller {
  /** The models of his client. */
  readonly modules = GameModules;
  private readonly heard = new Set<string>();

  private constructor(
    playing: Playing,
    private readonly breakLine: (isBroken: boolean) => void,
  ) {
    super(playing, () => {});
  }

  /** Enters the game as a new player of this name. If there is one, it is the same player on another device. */
  static async enter({ server, clients, pass }: Meeting, name: string, level: number): Promise<Person> {
    await readBuiltFiles();
    const client = startClient(server.tables);
    clients.push(client);
    const breakLine = joinServer(server);
    const isNew = !server.accounts.named(name);
    if (isNew) await createPlayer(server, name);
    await HttpLogic.getInst().AccountUserLogin(name, PASSWORD);
    const playing = await enterGame(client, server, pass);
    // At the normal setting, the few frames of a test count as slow, and each map asks whether to hide other players.
    setFrameRateSetting(10);
    await openGame(playing, isNew ? level : playing.me.level);
    const person = new Person(playing, breakLine);
    const { check } = client;
    client.check = () => {
      check();
      person.listen();
    };
    await person.goHome();
    return person;
  }

  /** The player's record on the server. */
  get me(): Player {
    return this.playing.me;
  }

  /** Names of his open windows, the frontmost last. */
  override get windows(): string[] {
    return super.windows;
  }

  /** What the front window says. */
  get words(): string {
    return wordsOf(this.front);
  }

  /** The short messages that have appeared since his last touch. */
  get news(): string {
    return [...this.heard].join(' ');
  }

  private listen(): void {
    for (const part of LayerManager.UI_Tips.children) if (wordsOf(part)) this.heard.add(wordsOf(part));
  }

  /** Sends a line of the GM console. */
  gm(line: string): Promise<void> {
    return this.playing.gm(line);
  }

  /** Closes all windows, and touches one caption, name or picture after the other, beginning on the main screen. */
  async go(...path: string[]): Promise<void> {
    await this.goHome();
    await this.enter(path);
  }

  async goHome(): Promise<void> {
    await this.goBackTo(MAIN);
  }

  /** Closes the front window, or all windows above another one. Watches or skips fights. */
  async goBack(window?: string): Promise<void> {
    await (window ? this.goBackTo(window) : this.leave());
  }

  /** Tries the close button first, because a button called "cancel" may refuse something. */
  protected override async leave(): Promise<void> {
    const { windows } = this;
    const [button] = windows.at(-1) === QUESTION ? [] : this.find(/^CommonWindowBg.closeBtn/);
    if (button) await this.finger.touch(this.finger.placeOn(button));
    if (this.windows.length === windows.length) await super.leave();
  }

  /** The controls of the front window whose title fits. */
  find(what: RegExp): DisplayObject[] {
    const { stage } = this.playing;
    stage.validateNow();
    return controlsIn(this.front, stage).filter((part) => what.test(titleOf(part)));
  }

  /** The middle of the first of them on the stage. */
  placeOf(what: RegExp): Place {
    return middleOf(this.find(what)[0], this.playing.stage)!;
  }

  /** Whether a touch there meets the ground of a map, and neither a person nor a button. */
  isGround({ x, y }: Place): boolean {
    return registry.nameOf(this.playing.stage.touches.tappedAt(x, y)!) === 'MapViewBg';
  }

  /** Touches such a control, or a place on the stage. Waits until the control is there. */
  async touch(what: RegExp | Place): Promise<void> {
    this.heard.clear();
    if (!(what instanceof RegExp)) return this.finger.touch(what);
    if (!(await this.waitFor(() => this.find(what).length > 0))) {
      const found = this.find(/./).map(titleOf).join('\n');
      throw new Error(`${this.me.name} does not find ${what} in ${this.windows.at(-1)}:\n${found}`);
    }
    await this.finger.touch(this.finger.placeOn(this.find(what)[0]));
  }

  /** Writes into the text field of the front window. */
  async write(text: string): Promise<void> {
    const field = partsIn(this.front).find((part) => part instanceof TextInput)!;
    await this.finger.touch(this.finger.placeOn(field));
    field.text = '';
    field.insertText(text);
  }

  /** Loses the line for some seconds. Then the game connects again by itself. */
  async loseLine(seconds: number): Promise<void> {
    this.breakLine(true);
    await this.playing.pass(seconds);
    await this.findLine();
  }

  /** Loses the line until `findLine`. */
  cutLine(): void {
    this.breakLine(true);
  }

  async findLine(): Promise<void> {
    this.breakLine(false);
    await this.playing.pass(RETURN);
  }
}
