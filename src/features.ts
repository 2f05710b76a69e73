/*
 * Gathers the exports of the feature modules into one flat object, keyed by export name. Importing
 * it evaluates all of these modules, and the spreads then copy their values once. If two modules
 * export the same name, the later spread replaces the earlier value without an error, so names
 * must be unique across the modules and the order of the lines matters only for such a clash.
 */
import * as entities from './battle/entity';
import * as raids from './battle/raid';
import * as core from './core';
import * as launcher from './launcher';
import * as login from './login';
import * as boxes from './main/box';
import * as map from './main/map';
import * as panel from './main/panel';
import * as net from './net';
import * as attributes from './role/attributes';
import * as equip from './role/equip';
import * as looks from './role/looks';
import * as player from './role/player';
import * as bag from './shop/items';
import * as charts from './ui/charts';
import * as currency from './ui/currency';
import * as effects from './ui/effects';
import * as gallery from './ui/gallery';
import * as items from './ui/items';
import * as lists from './ui/lists';
import * as people from './ui/people';
import * as popups from './ui/popups';
import * as progress from './ui/progress';
import * as shops from './ui/shop';
import * as skills from './ui/skills';
import * as spine from './ui/spine';
import * as touch from './ui/touch';
import * as trade from './ui/trade';
import * as values from './ui/values';
import * as windows from './ui/window';

/** Every class of the game under its written name. A feature joins with one line. */
export const features = {
  ...entities,
  ...raids,
  ...core,
  ...launcher,
  ...login,
  ...boxes,
  ...map,
  ...panel,
  ...net,
  ...attributes,
  ...equip,
  ...looks,
  ...player,
  ...bag,
  ...charts,
  ...currency,
  ...effects,
  ...gallery,
  ...items,
  ...lists,
  ...people,
  ...popups,
  ...progress,
  ...shops,
  ...skills,
  ...spine,
  ...touch,
  ...trade,
  ...values,
  ...windows,
};

/**
 * Derived from the object, so a new spread line extends this type without a further declaration.
 */
export type Features = typeof features;
