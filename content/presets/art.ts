/*
 * Cuts posters of the game modes from existing battle grounds and the landscape, so that no scene
 * is drawn twice. The numbers after each picture choose the section and its size.
 */
import type { Picture } from '../art/draw';
import { view } from '../art/posters';
import { battleGrounds } from '../battle/grounds';
import { landscape } from '../landEntrance/art';
import { topArenaGrounds } from '../topArena/art';

/**
 * Battle grounds are searched first and win over an arena ground of the same name. The name must
 * exist in one of the lists, as the exclamation mark only quiets the type check.
 */
const ground = (name: string): Picture => [...battleGrounds, ...topArenaGrounds].find((one) => one.name === name)!;

/** Modes with presets show the place where they are played. */
export const art: Record<string, Picture[]> = {
  modePlaces: [
    view('poster_meadow', ground('battle_meadow'), 60, 580, 840),
    view('poster_field', landscape(), 60, 960, 440),
    view('poster_demons', ground('battle_demonBoss'), 60, 580, 840),
    view('poster_swords', ground('battle_swordParadise'), 60, 580, 840),
    view('poster_siege', ground('battle_guildBattle'), 60, 580, 840),
    view('poster_pagoda', ground('battle_xutiandian'), 60, 540, 840),
    view('poster_snow_arena', ground('battle_CrossArena'), 60, 580, 840),
    view('poster_summit', ground('txdy_bg_2'), 0, 560, 720),
  ],
};
