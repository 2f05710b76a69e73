// Exports the classes that the game needs until the player has logged in. They are loaded first; `features.ts` exports all classes.
import './ui/touch/displayObject';

export * from './core';
export * from './launcher';
export * from './login';
export * from './net';
export { CurrencyItem } from './ui/currency/CurrencyItem';
export { CommonWindowBg } from './ui/window/CommonWindowBg';
export { TabView } from './ui/window/TabView';
export { WindowTabBarItem } from './ui/window/WindowTabBarItem';
