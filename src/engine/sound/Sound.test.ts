/*
 * Runs sounds without a page, where `Sound.load` takes only the duration from the file and
 * `frame.advance` moves the time by hand. The WAV data is generated, and `transport.bytes` is
 * replaced to deliver it. Because `transport` is one shared object, the original function is put
 * back after each test.
 */
import { Howler } from 'howler';
import { afterEach, expect, test, vi } from 'vitest';
import { app, Event, frame, Sound, transport } from '..';
import { wavSeconds } from './wavSeconds';

const bytes = transport.bytes;
afterEach(() => {
  transport.bytes = bytes;
});

/** Silent WAV data with an additional metadata chunk. */
function wav(seconds: number, rate = 8000): ArrayBuffer {
  const size = seconds * rate;
  const view = new DataView(new ArrayBuffer(56 + size));
  const text = (at: number, value: string) => new Uint8Array(view.buffer).set(new TextEncoder().encode(value), at);
  text(0, 'RIFF');
  text(8, 'WAVEfmt ');
  view.setUint32(16, 16, true);
  view.setUint32(28, rate, true);
  text(36, 'note');
  // The odd size forces a padding byte: the chunk starts at 36, its content ends at 47, and `data`
  // begins at 48.
  view.setUint32(40, 3, true);
  text(48, 'data');
  view.setUint32(52, size, true);
  return view.buffer;
}

test('without a page, sounds are silent and end after their duration', async () => {
  transport.bytes = async () => wav(2.5);
  const sound = await Sound.load('a.wav');
  expect(sound.duration).toBe(2.5);
  const ended: string[] = [];
  const play = (name: string, startTime?: number, loops?: number) => {
    const channel = sound.play(startTime, loops);
    channel.addEventListener(Event.COMPLETE, () => ended.push(name));
    return channel;
  };
  // With 2.5 s of sound, this channel ends after 5 s and the next one, which starts at 1 s, after
  // 1.5 s. The steps below reach 1, 1.51, 4.99 and 5.01 s, just before or after these ends.
  play('twice', 0, 2);
  play('from the middle', 1);
  const stopped = play('stopped');
  const endless = play('endless', 0, 0);
  frame.advance(1000);
  expect(endless.position).toBeCloseTo(1);
  stopped.stop();
  frame.advance(510);
  expect(ended).toEqual(['from the middle']);
  frame.advance(3480);
  expect(ended).toEqual(['from the middle']);
  frame.advance(20);
  expect(ended).toEqual(['from the middle', 'twice']);
  expect([endless.playing, stopped.playing]).toEqual([true, false]);
  const listening = frame.listenerCount;
  endless.stop();
  expect(frame.listenerCount).toBe(listening - 1);
});

test('the duration is read only from valid WAV files', () => {
  expect(wavSeconds(wav(0.5))).toBe(0.5);
  // The last file is cut at byte 50, inside the header of the `data` chunk, so the search ends
  // without a result.
  for (const file of [new ArrayBuffer(0), new ArrayBuffer(100), wav(1).slice(0, 50)])
    expect(wavSeconds(file)).toBeUndefined();
});

test('a game in the background cannot be heard', () => {
  const mute = vi.spyOn(Howler, 'mute').mockReturnThis();
  app.setPaused(true);
  app.setPaused(false);
  expect(mute.mock.calls).toEqual([[true], [false]]);
});
