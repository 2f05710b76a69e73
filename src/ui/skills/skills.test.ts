/*
 * Checks that each kind of skill gets its display data from the right table, and how the
 * description windows react to touches outside them. The tables hold just a few rows, and some ids
 * are left out deliberately to cover unknown skills. The window tests share one stage, so each
 * removes the button it has added.
 */
import { expect, test, vi } from 'vitest';
import { GameModules } from '../../core/modules/GameModules';
import { Button, frame, TouchEvent } from '../../engine';
import * as features from '../../features';
import { startUi, tap } from '../testStage';
import { lookOf, SkillDetailType } from './kinds';
import { BattleSkillDetail, Skill2Detail } from './SkillDetail';

/**
 * Serves for two rows: talent 5 as it is, and talent 6 with `kungfuId` 1, which also needs a row
 * for its kung-fu type.
 */
const talent = { skillType: 1, icon: 'calm', title: 1, desc: 1, skillId: 0 };
const stage = startUi(features, {
  LanguageConfig: {},
  SkillConfig: { 1: { skillName: 1, desc: 1, icon: 'cut' } },
  FateSkillConfig: { 5: talent, 6: { ...talent, kungfuId: 1 } },
  FateKungfuSkillConfig: { 6: { 2: { icon: 'crane' } } },
});
vi.spyOn(console, 'warn').mockImplementation(() => {});

// Talent 6 takes the icon `crane` from type 2, without the suffix `_1` that talent 5 gets. Type 3
// has no row, so the result is undefined.
test.each([
  [
    { id: 1, skillType: SkillDetailType.cpSkill },
    { icon: 'cut', combo: true },
  ],
  [
    { id: 5, skillType: SkillDetailType.Talent },
    { icon: 'calm_1', noFrame: true },
  ],
  [
    { id: 6, skillType: SkillDetailType.Talent, type: 2 },
    { icon: 'crane', noFrame: true },
  ],
  [{ id: 6, skillType: SkillDetailType.Talent, type: 3 }, undefined],
  [{ id: 0, skillType: SkillDetailType.Mount }, undefined],
])('skill data is read from the table of its type: %j', (data, look) => {
  if (look) expect(lookOf(data)).toMatchObject(look);
  else expect(lookOf(data)).toBeUndefined();
});

test('a quick tap on another icon shows that skill', () => {
  const next = Object.assign(new Button(), { width: 100, height: 60, x: 600, y: 1200 });
  const show = (id: number) =>
    GameModules.ViewManager.open(Skill2Detail, { skillItemData: { id, skillType: SkillDetailType.Skill } }, null);
  next.addEventListener(TouchEvent.TAP, () => void show(2));
  // Index 0 puts the button beneath the windows, so the tap has to pass through the open one to
  // reach it.
  stage.addChildAt(next, 0);
  show(1);
  frame.advance(100);
  tap(next);
  frame.advance(100);
  expect(GameModules.ViewManager.isShow(Skill2Detail)).toBe(true);
  // Skill 2 has no row in `SkillConfig`, so the id in the icon's data is compared rather than a
  // text.
  expect(GameModules.ViewManager.getView(Skill2Detail)!.skillItem.data.id).toBe(2);
  GameModules.ViewManager.close(Skill2Detail as never);
  next.removeFromParent();
});

test.each([
  [Skill2Detail, 1],
  [BattleSkillDetail, 0],
])('a tap outside closes the tooltip, and may reach the object below: %#', (Detail, heard) => {
  const below = Object.assign(new Button(), { width: 100, height: 60, x: 600, y: 1200 });
  const listener = vi.fn();
  below.addEventListener(TouchEvent.TAP, listener);
  stage.addChildAt(below, 0);
  GameModules.ViewManager.open(Detail, { skillItemData: { id: 1, skillType: SkillDetailType.Skill } }, null);
  frame.advance(100);
  const view = GameModules.ViewManager.getView(Detail as typeof Skill2Detail)!;
  // Near the edge, the neighbourhood of the tap lies outside.
  tap(view.mainGroup, { x: 4, y: 4 });
  // Scrolling outside must not close the window either, since it reacts to the start of a touch
  // only.
  stage.touches.wheel(600, 1200, 0, 30);
  frame.advance(100);
  expect(GameModules.ViewManager.isShow(Detail)).toBe(true);
  tap(below);
  frame.advance(100);
  expect(GameModules.ViewManager.isShow(Detail)).toBe(false);
  expect(listener).toHaveBeenCalledTimes(heard);
  below.removeFromParent();
});
