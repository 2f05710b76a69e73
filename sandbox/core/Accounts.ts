import { createHash, randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { Refusal } from './Feature';
import { Paces } from './Pace';
import { PhoneCodes } from './PhoneCodes';
import type { Account } from './records';
import type { Store } from './Store';
import type { Stores } from './Stores';

const FIRST_ID = 10001;
const DAY = 86_400_000;
const SESSION = 7 * DAY;
/** Number of password attempts allowed at once, and ms until another one is allowed. */
const MOST_TRIES = 5;
const PAUSE = 60_000;

const slowHash = promisify(scrypt) as (password: string, salt: string, length: number) => Promise<Buffer>;
const fastHash = (token: string): string => createHash('sha256').update(token).digest('hex');

function same(a: string, b: string): boolean {
  const [left, right] = [Buffer.from(a, 'hex'), Buffer.from(b, 'hex')];
  return left.length === right.length && timingSafeEqual(left, right);
}

/** Accounts with their passwords and sessions. */
export class Accounts {
  readonly codes = new PhoneCodes();
  private readonly store: Store<Account>;
  /** Failed attempts by address and account, so that a player cannot lock the account of another one. */
  private readonly tries = new Paces<string>(MOST_TRIES, 1000 / PAUSE);

  /** Newly created accounts, by address. */
  private readonly made: Paces<string>;

  constructor(
    private readonly stores: Stores,
    private readonly now: () => number,
    newAccounts = 30,
  ) {
    this.store = stores.of('accounts');
    this.made = new Paces(newAccounts, newAccounts / 60);
  }

  get(id: number): Account | undefined {
    return this.store.get(id);
  }

  /** Finds an account by name, ignoring upper and lower case. */
  named(name: string): Account | undefined {
    return this.store.values().find((account) => account.name && account.name.toLowerCase() === name.toLowerCase());
  }

  /** Registers an account. `from` is the address of the client, whose registrations are limited. */
  register(name: string, password: string, from: string): Promise<Account> {
    if (this.named(name)) throw new Refusal('账号已存在');
    if (!this.made.of(from, this.now()).allow(this.now())) throw new Refusal('注册太频繁，请稍后再试');
    return this.create(name, password);
  }

  async create(name: string, password: string): Promise<Account> {
    const salt = randomBytes(16).toString('hex');
    const hash = (await slowHash(password, salt, 32)).toString('hex');
    if (this.named(name)) throw new Refusal('账号已存在');
    const id = Math.max(FIRST_ID - 1, ...this.store.values().map((account) => account.id)) + 1;
    const account: Account = { id, name, salt, hash, created: this.now(), isGM: false };
    this.save(account);
    return account;
  }

  save(account: Account): void {
    this.stores.change(() => this.store.add(account.id, account));
  }

  /** Deletes all data except the id, so that it is never reused. */
  remove({ id, created }: Account): void {
    this.save({ id, name: '', salt: '', hash: '', created, isGM: false });
  }

  async check(name: string, password: string, from = ''): Promise<Account | undefined> {
    const account = this.named(name);
    const trial = `${from} ${account?.id}`;
    const now = this.now();
    if (account && !this.tries.of(trial, now).allow(now)) throw new Refusal('密码错误次数过多，请一分钟后再试');
    // Unknown names take as long as wrong passwords. Otherwise the response time would reveal which names exist.
    const hash = (await slowHash(password, account?.salt ?? '', 32)).toString('hex');
    if (!account || !same(hash, account.hash)) return undefined;
    this.tries.forget(trial);
    return account;
  }

  /** Starts a session and ends the previous one. Only the client knows the token. */
  startSession(account: Account): string {
    const token = randomBytes(24).toString('hex');
    account.session = { hash: fastHash(token), until: this.now() + SESSION };
    this.save(account);
    return token;
  }

  /** Prolongs the session of an account whose player is online. Saves it once per day. */
  prolong(id: number): void {
    const account = this.store.get(id);
    const until = this.now() + SESSION;
    if (!account?.session || until - account.session.until < DAY) return;
    account.session = { ...account.session, until };
    this.save(account);
  }

  /** Returns the account of a valid session. */
  of(userId: unknown, token: unknown): Account | undefined {
    if (!Number.isInteger(userId) || typeof token !== 'string') return undefined;
    const account = this.store.get(userId as number);
    const { session } = account ?? {};
    return session && session.until > this.now() && same(session.hash, fastHash(token)) ? account : undefined;
  }
}
