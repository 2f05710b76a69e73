/*
 * Fills the common detail panel for a mount that is passed in whole. It is not looked up by uid
 * among the player's own mounts, so the stars, skills and attributes come from the argument and
 * the configuration.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { attrLines, type Detail, DetailPanel } from '../../ui/details';
import { mountFigure } from '../../ui/spine';
import { levelText, nameOf, passiveLooks, skillWords } from './describe';
import { grownAttributes, type Mount, qualityOf } from './rules';

/** The equipped mount of another player. */
export class OtherPlayerSwordDetailPanel extends DetailPanel<[mount: Mount]> {
  protected override describe(mount: Mount): Detail | undefined {
    const tables = GameModules.Config;
    const row = tables.SwordConfig?.[mount.id];
    // Without a configuration row there is no figure to show, so no details are returned.
    if (!row) return undefined;
    return {
      title: say('坐骑'),
      figure: mountFigure(row.id),
      name: nameOf(mount),
      quality: qualityOf(tables, mount),
      note: levelText(mount.level) + (mount.star ? `  ★${mount.star}` : ''),
      skill: skillWords(mount),
      skills: { entries: passiveLooks(mount) },
      attrs: attrLines(grownAttributes(tables, mount)),
    };
  }
}

/** Mount shared in the chat. */
export class ChatMountDetailPanel extends OtherPlayerSwordDetailPanel {}
