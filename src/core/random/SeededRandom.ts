const IA = 16807;
const IM = 2147483647;
const IQ = 127773;
const IR = 2836;

/** Derives the next of the four state words from the seed. */
const step = (s: number): number => {
  const t = Math.floor(IA * (s - Math.floor(s / IQ) * IQ) - IR * Math.floor(s / IQ));
  return t < 0 ? t + IM : t;
};

/** Random generator with a seed. Produces the same numbers on client and server, so the server can verify fights. */
export class SeededRandom {
  static readonly instance = new SeededRandom();
  private m_z: [number, number, number, number] = [0, 0, 0, 0];
  /** Current state derived from the seed. */
  _seed = 0;

  constructor(seed: number = Date.now()) {
    this.reset(seed);
  }

  reset(seed: number): void {
    const a = step(seed <= 0 ? 1 : seed);
    const b = step(a);
    const c = step(b);
    const d = step(c);
    this.m_z = [a < 2 ? a + 2 : a, b < 8 ? b + 8 : b, c < 16 ? c + 16 : c, d < 128 ? d + 128 : d];
    this._seed = d;
  }

  /** A whole number from 0 to 2147483647. */
  next(): number {
    const z = this.m_z;
    for (let i = 0; i < 4; i++) z[i] >>>= 0;
    let b = (((z[0] << 6) ^ z[0]) >>> 0) >>> 13;
    z[0] = (((z[0] & 4294967294) << 18) ^ b) >>> 0;
    b = (((z[1] << 2) ^ z[1]) >>> 0) >>> 27;
    z[1] = (((z[1] & 4294967288) << 2) ^ b) >>> 0;
    b = (((z[2] << 13) ^ z[2]) >>> 0) >>> 21;
    z[2] = (((z[2] & 4294967280) << 7) ^ b) >>> 0;
    b = (((z[3] << 3) ^ z[3]) >>> 0) >>> 12;
    z[3] = (((z[3] & 4294967168) << 13) ^ b) >>> 0;
    return ((z[0] ^ z[1] ^ z[2] ^ z[3]) >>> 0) >>> 1;
  }

  _nextInt(a: number, b: number): number {
    return Math.floor(a + (b - a) * (this.next() / IM));
  }

  /** Without arguments: 0 to 1 in steps of 1/10000. One argument is the upper limit, two are the range. */
  nextVal(a?: number, b?: number): number {
    if (a === undefined) return this._nextInt(0, 10000) / 10000;
    return b === undefined ? this._nextInt(0, a) : this._nextInt(a, b);
  }

  RandomArray<T>(list: readonly T[]): T {
    return list[Math.floor(this.nextVal(0, list.length - 1))];
  }

  /** Picks `count` elements. The same seed gives the same elements in the same order. */
  RandomArrayWithSeed<T>(list: readonly T[], count: number): T[] {
    const rest = [...list];
    const drawn: T[] = [];
    for (let i = 0; i < count && rest.length; i++) {
      const at = Math.min(this.nextVal(0, rest.length), rest.length - 1);
      drawn.push(rest.splice(at, 1)[0]);
    }
    return drawn;
  }

  /** Picks `count` random elements. Ignores the seed. */
  RandomArrayData<T>(list: T[], count: number): T[] {
    if (list.length <= count) return list;
    const rest = [...list];
    return Array.from({ length: count }, () => rest.splice(Math.floor(Math.random() * rest.length), 1)[0]);
  }

  /** Picks `count` records with a probability proportional to `weight`. Ignores the seed. */
  RandomArrayWithWeight<T extends { weight?: number }>(list: T[], count: number): T[] {
    if (list.length <= count) return list;
    const rest = [...list];
    let total = rest.reduce((sum, record) => sum + (record.weight ?? 0), 0);
    return Array.from({ length: count }, () => {
      let left = Math.floor(Math.random() * total);
      let at = 0;
      for (; at < rest.length - 1; at++) {
        left -= rest[at].weight ?? 0;
        if (left <= 0) break;
      }
      const [record] = rest.splice(at, 1);
      total -= record.weight ?? 0;
      return record;
    });
  }
}

/** Small random generator with a seed, for fights on the idle map. */
export class RandomSure {
  static readonly multiplier = 9301;
  static readonly increment = 49297;
  static readonly modulus = 233280;
  seed = 0;

  setSeed(value: number): void {
    this.seed = Math.floor(value) % RandomSure.modulus;
  }

  random(min: number, max: number): number {
    this.seed = (this.seed * RandomSure.multiplier + RandomSure.increment) % RandomSure.modulus;
    return min + (this.seed / RandomSure.modulus) * (max - min);
  }

  /** Never picks the last element of a list with several: the upper limit is exclusive. */
  randomArray<T>(list: readonly T[]): T {
    return list[Math.floor(this.random(0, list.length - 1))];
  }
}
