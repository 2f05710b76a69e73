import { type Browser, chromium } from 'playwright-core';
import { needBrowser } from './system';

/** A headless browser that renders WebGL in software and makes no external requests. */
export const openBrowser = (): Promise<Browser> =>
  chromium.launch({
    executablePath: needBrowser(),
    args: [
      '--use-angle=swiftshader',
      '--enable-unsafe-swiftshader',
      '--ignore-gpu-blocklist',
      '--disable-quic',
      '--mute-audio',
      // Smooth edges cost most of the time of a frame in software.
      '--webgl-antialiasing-mode=none',
    ],
  });
