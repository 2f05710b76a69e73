// Exports the classes that the game needs until the player has logged in. They are loaded first; `features.ts` exports all classes.
export * from './core';
export * from './launcher';
export * from './login';
export * from './net';
export * from './ui/currency';
export { CountDownLabel } from './ui/progress';
export * from './ui/touch';
export * from './ui/window';
