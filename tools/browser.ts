import { type Browser, chromium } from 'playwright-core';
import { needBrowser } from './system';

/** Time in ms that a page may need to load, or to do what a program waits for. A busy machine is much slower than usual. */
export const PATIENCE = 300_000;

/** A headless browser that renders WebGL in software and makes no external requests. */
export async function openBrowser(): Promise<Browser> {
  const browser = await chromium.launch({
    executablePath: needBrowser(),
    timeout: PATIENCE,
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
  browser.on('context', (context) => context.setDefaultTimeout(PATIENCE));
  return browser;
}
