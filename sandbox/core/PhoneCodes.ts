import { randomInt } from 'node:crypto';
import { Refusal } from './Feature';

const VALID = 5 * 60_000;
const BETWEEN = 60_000;
const MOST_TRIES = 5;

interface Code {
  phone: string;
  code: string;
  sent: number;
  tries: number;
}

/** Codes sent to phones. No message leaves this machine, so they are printed instead. */
export class PhoneCodes {
  private readonly codes = new Map<number, Code>();

  send(account: number, phone: string, now: number): void {
    const before = this.codes.get(account);
    if (before && now < before.sent + BETWEEN) throw new Refusal('请稍后再获取验证码');
    const code = String(randomInt(1_000_000)).padStart(6, '0');
    this.codes.set(account, { phone, code, sent: now, tries: 0 });
    console.log(`Code for ${phone.slice(0, 3)}****${phone.slice(-4)}: ${code}`);
  }

  /** Uses up a code and returns the phone number that it was sent to. */
  use(account: number, code: unknown, now: number): string {
    const sent = this.codes.get(account);
    if (!sent || now > sent.sent + VALID || ++sent.tries > MOST_TRIES) throw new Refusal('验证码已失效');
    if (sent.code !== code) throw new Refusal('验证码错误');
    this.codes.delete(account);
    return sent.phone;
  }
}
