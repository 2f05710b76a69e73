import { storage } from '../../engine';
import { MainEx } from '../MainEx';
import { protect, uncover } from './protect';

/** An account that was used on this device. The password is stored separately, because scripts of the page can read this list. */
export interface AccountInfoData {
  account: string;
}

const passwords = new WeakMap<AccountInfoData, string>();
export const passwordOf = (entry: AccountInfoData): string => passwords.get(entry) ?? '';

function entryOf(account: string, password: string): AccountInfoData {
  const entry = { account };
  passwords.set(entry, password);
  return entry;
}

/** An account in the device's storage. The password is encrypted; entries of old versions may contain it in plain text. */
interface Stored {
  account: string;
  enc?: string;
  password?: string;
}

const LIST = 'accountInfoList';

function storedList(): Stored[] {
  const text = storage.getItem(LIST);
  if (text) {
    try {
      const list = JSON.parse(text);
      if (Array.isArray(list)) return list.filter((entry) => typeof entry?.account === 'string');
    } catch (error) {
      console.error('读取账号记录出错', error);
    }
    return [];
  }
  const [account, password] = [storage.getItem('account'), storage.getItem('password')];
  return account && password ? [{ account, password }] : [];
}

export async function readAccountInfoList(): Promise<void> {
  const stored = storedList();
  const list = MainEx.Instance.m_accountInfoList;
  for (const { account, enc, password } of stored)
    list.push(entryOf(account, (enc ? await uncover(enc) : password) ?? ''));
  if (!stored.some(({ password }) => password)) return;
  await saveAccountInfoList();
  storage.removeItem('account');
  storage.removeItem('password');
}

let saving = Promise.resolve();

async function save(): Promise<void> {
  const entries = MainEx.Instance.m_accountInfoList.map(async (entry): Promise<Stored> => {
    const { account } = entry;
    const password = passwordOf(entry);
    const enc = password && (await protect(password));
    return enc ? { account, enc } : { account };
  });
  storage.setItem(LIST, JSON.stringify(await Promise.all(entries)));
}

/** Saves run one after another: encryption takes time, and the newest list must be saved last. */
export function saveAccountInfoList(): Promise<void> {
  saving = saving.then(save, save);
  return saving;
}

/** Adds an account or updates its password. If `toFront` is set, moves it to the top of the list. Returns whether the list has changed. */
export function insertOrUpdateAccountInfo(account: string, password: string, toFront = true, save = true): boolean {
  const list = MainEx.Instance.m_accountInfoList;
  const at = list.findIndex((entry) => entry.account === account);
  let changed = at < 0 || passwordOf(list[at]) !== password;
  const entry = at < 0 ? entryOf(account, password) : list[at];
  passwords.set(entry, password);
  if (at < 0) list.splice(toFront ? 0 : list.length, 0, entry);
  else if (toFront && at > 0) {
    list.splice(at, 1);
    list.unshift(entry);
    changed = true;
  }
  if (changed && save) void saveAccountInfoList();
  return changed;
}
