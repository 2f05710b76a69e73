import { afterEach, expect, test, vi } from 'vitest';
import { frame } from '../../engine';
import { registry } from '../modules/registry';
import { ObjectPool } from './ObjectPool';

class Spark {
  alpha = 1;
  color: string;

  constructor(color = 'red') {
    this.color = color;
  }

  fade(): void {
    this.alpha = 0;
  }
}
registry.add({ Spark });

afterEach(() => ObjectPool.clear());

test('an object comes back as it was given, in its normal size; arguments are for new ones', () => {
  const spark: Spark = ObjectPool.pop('Spark', 'blue');
  spark.fade();
  expect([ObjectPool.push(spark), ObjectPool.push(spark)]).toEqual([true, false]);
  const again = ObjectPool.pop('Spark', 'green');
  expect(again).toBe(spark);
  expect(again).toMatchObject({ color: 'blue', alpha: 1 });
  expect(ObjectPool.pop('Spark', 'green')).toMatchObject({ color: 'green' });
});

test('objects of one class are told apart by a key', () => {
  const [a, b] = ['a', 'b'].map((key) => ObjectPool.popWithExtraKey('Spark', key));
  for (const spark of [a, b]) ObjectPool.push(spark);
  expect(ObjectPool.popWithExtraKey('Spark', 'a')).toBe(a);
  expect(ObjectPool.popWithExtraKey('Spark', 'a')).not.toBe(b);
});

test('what nobody wants for two sweeps goes', () => {
  const [used, idle] = [ObjectPool.pop('Spark'), ObjectPool.pop('Spark')];
  for (const spark of [idle, used]) ObjectPool.push(spark);
  frame.advance(ObjectPool.DESTROY_TIMER, 1000);
  expect(ObjectPool.pop('Spark')).toBe(used);
  ObjectPool.push(used);
  frame.advance(ObjectPool.DESTROY_TIMER, 1000);
  expect(ObjectPool.pop('Spark')).toBe(used);
  expect(ObjectPool.pop('Spark')).not.toBe(idle);
});

test('a forgotten class takes nothing back until it is asked for again', () => {
  const [idle, used] = [ObjectPool.pop('Spark'), ObjectPool.pop('Spark')];
  ObjectPool.push(idle);
  ObjectPool.clearClass('Spark', 'fade');
  expect(idle.alpha).toBe(0);
  expect(ObjectPool.push(used)).toBe(false);
  expect(ObjectPool.pop('Spark')).not.toBe(idle);
  expect([ObjectPool.push(used), ObjectPool.push(idle)]).toEqual([true, true]);
});

test('a stranger is refused with a word', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect([ObjectPool.push(new Spark()), ObjectPool.push(null)]).toEqual([false, false]);
  expect(error).toHaveBeenCalledExactlyOnceWith('缺少PoolKey:Spark');
  error.mockRestore();
});
