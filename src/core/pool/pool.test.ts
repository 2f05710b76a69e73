/*
 * Tests the object pool through its static methods, using a small class that is registered because
 * the pool creates objects by registered name. The pool is shared, so it is cleared after each
 * test. Clean-ups run on the pool's own timer, which the tests move with `frame.advance`.
 */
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

test('a pooled object is returned as it was left, but at normal size; arguments are only used for new objects', () => {
  const spark: Spark = ObjectPool.pop('Spark', 'blue');
  spark.fade();
  // The second push is refused because the first has marked the object as idle.
  expect([ObjectPool.push(spark), ObjectPool.push(spark)]).toEqual([true, false]);
  const again = ObjectPool.pop('Spark', 'green');
  expect(again).toBe(spark);
  expect(again).toMatchObject({ color: 'blue', alpha: 1 });
  expect(ObjectPool.pop('Spark', 'green')).toMatchObject({ color: 'green' });
});

test('objects of one class can be separated by a key', () => {
  const [a, b] = ['a', 'b'].map((key) => ObjectPool.popWithExtraKey('Spark', key));
  for (const spark of [a, b]) ObjectPool.push(spark);
  expect(ObjectPool.popWithExtraKey('Spark', 'a')).toBe(a);
  // Only the object with key `b` is idle now, so a new one is created.
  expect(ObjectPool.popWithExtraKey('Spark', 'a')).not.toBe(b);
});

test('an object that stays unused for two sweeps is destroyed', () => {
  const [used, idle] = [ObjectPool.pop('Spark'), ObjectPool.pop('Spark')];
  for (const spark of [idle, used]) ObjectPool.push(spark);
  frame.advance(ObjectPool.DESTROY_TIMER, 1000);
  // The pool hands out the object returned last. Both counts fell from 2 to 1, but taking and
  // returning `used` sets its count back to 2, so the next sweep removes only `idle`.
  expect(ObjectPool.pop('Spark')).toBe(used);
  ObjectPool.push(used);
  frame.advance(ObjectPool.DESTROY_TIMER, 1000);
  expect(ObjectPool.pop('Spark')).toBe(used);
  expect(ObjectPool.pop('Spark')).not.toBe(idle);
});

test('a cleared class accepts no objects until one is requested again', () => {
  const [idle, used] = [ObjectPool.pop('Spark'), ObjectPool.pop('Spark')];
  ObjectPool.push(idle);
  ObjectPool.clearClass('Spark', 'fade');
  expect(idle.alpha).toBe(0);
  expect(ObjectPool.push(used)).toBe(false);
  expect(ObjectPool.pop('Spark')).not.toBe(idle);
  // The pop above created the pool again, and clearing had reset the mark on `idle`, so both are
  // accepted.
  expect([ObjectPool.push(used), ObjectPool.push(idle)]).toEqual([true, true]);
});

test('an object that does not come from the pool is refused and reported', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect([ObjectPool.push(new Spark()), ObjectPool.push(null)]).toEqual([false, false]);
  expect(error).toHaveBeenCalledExactlyOnceWith('缺少PoolKey:Spark');
  error.mockRestore();
});
