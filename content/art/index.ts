/*
 * Collects the picture lists of many content folders into one record, `drawings`, keyed by group
 * name, and one flat list, `allPictures`. Groups arrive in two ways: static imports written out by
 * hand, and a scan of the sibling folders that runs while this module loads. A shorthand entry
 * takes its group name from the imported variable, so renaming the import renames the group, while
 * a spread entry brings its own group names. The scan result is awaited inside the record, so
 * importers get both exports complete, and a feature module that fails to load makes this module
 * fail too.
 */
import { existsSync, readdirSync } from 'node:fs';
import { load } from '../../tools/load';
import { alchemyArt } from '../alchemy/art';
import { guildArt } from '../alliance/art';
import { arenaArt } from '../arena/art';
import { artifactArt, largeArtifacts } from '../artifacts/art';
import { auctionArt } from '../auction/art';
import { battleGrounds } from '../battle/grounds';
import { battleIcons } from '../battle/icons';
import { battleWords } from '../battle/words';
import { bloodArt } from '../bloodlines/art';
import { boardArt } from '../board/art';
import { linkArt } from '../boards/art';
import { boxArt } from '../boxes/art';
import { buffArt } from '../buffs/art';
import { cardArt } from '../cards/art';
import { chatArt } from '../chat/art';
import { climbingArt } from '../climbing/art';
import { curioArt } from '../curios/art';
import { dungeonArt, dungeonMaps } from '../dungeon/art';
import { eggArt } from '../eggs/art';
import { elfArt, elfHalls } from '../elves/art';
import { fateArt } from '../fate/art';
import { forgeArt } from '../forgeUp/art';
import { fundArt } from '../funds/art';
import { gardenArt } from '../garden/art';
import { vaultArt } from '../gathering/art';
import { gemArt } from '../gems/art';
import { gourdArt } from '../gourds/art';
import { guildBattleArt, guildCamps } from '../guildBattle/art';
import { herbArt } from '../herbs/art';
import { huntArt } from '../hunt/art';
import { inviteArt } from '../invite/art';
import { kiteArt } from '../kites/art';
import { knifeArt } from '../knives/art';
import { loopArt } from '../loop/art';
import { mailArt } from '../mail/art';
import { maps, small } from '../main/maps';
import { mapArt } from '../map/art';
import { marqueeArt } from '../marquee/art';
import { modeArt } from '../modes/art';
import { momentsArt } from '../moments/art';
import { festivalArt } from '../mooncakes/art';
import { mountArt } from '../mounts/art';
import { newYearArt } from '../newYear/art';
import { offerArt } from '../offers/art';
import { openingArt } from '../opening/art';
import { orbArt, orbPages } from '../orbs/art';
import { packShopArt } from '../packShops/art';
import { packArt } from '../packs/art';
import { pagodaArt } from '../pagoda/art';
import { passwordArt } from '../passwords/art';
import { soulArt } from '../petSouls/art';
import { petArt } from '../pets/art';
import { praiseArt } from '../praise/art';
import { puzzleArt } from '../puzzle/art';
import { packetArt } from '../redPackets/art';
import { returnArt, returnGate } from '../returning/art';
import { seasonArt } from '../season/art';
import { shareArt } from '../share/art';
import { shopArt } from '../shop/art';
import { snowmanArt } from '../snowmen/art';
import { soulHuntArt, soulHuntScenes } from '../soulHunt/art';
import { starBoatArt, starRiver } from '../starBoats/art';
import { suitDrawArt } from '../suitDraw/art';
import { supportArt } from '../support/art';
import { teamThings } from '../teamfight/fight/art';
import { teamRunArt, teamRunBanners, teamRunScenes } from '../teamfight/run/art';
import { teamFightArt, teamFightGround } from '../teamfight/show/art';
import { topArenaArt, topArenaGrounds } from '../topArena/art';
import { ladderArt } from '../topCombat/art';
import { treasuryArt } from '../treasury/art';
import { heroArt, heroHalls } from '../valhalla/art';
import { valhallaBoardArt, valhallaBoardGrounds } from '../valhallaBoard/art';
import { luckyYard } from '../welfare/dog';
import { hostGuides } from '../welfare/guides';
import { wheelArt } from '../wheel/art';
import { companions } from './companions';
import { decorations } from './decorations';
import type { Picture } from './draw';
import { emojis } from './emojis';
import { entries } from './entries';
import { items } from './items';
import { logo } from './logo';
import { marks } from './marks';
import { people } from './people';
import { posters } from './posters';
import { roles } from './roles';
import { scenes } from './scenes';
import { skills } from './skills';
import { start } from './start';
import { stream } from './stream';
import { styles } from './styles';
import { tokens } from './tokens';
import { ui } from './ui';

/** Pictures of newer features: their `art.ts` exports `art`, so this file need not name them. */
async function artOfFeatures(): Promise<Record<string, Picture[]>> {
  // Resolved against this module's own address, so the result does not depend on the working
  // directory. From `content/art/index.ts`, `..` gives `content/`, and the trailing slash it keeps
  // lets the next line add paths below it.
  const content = new URL('..', import.meta.url);
  // `readdirSync` returns plain files as well as folders, and some folders have no pictures. A
  // path is therefore built for each entry first, and the `existsSync` filter below drops those
  // that lead nowhere. With an entry `pets` the candidate is `content/pets/art.ts`.
  const files = readdirSync(content).map((folder) => new URL(`${folder}/art.ts`, content));
  // The modules load side by side, but `Promise.all` returns them in the order of the directory
  // listing, whichever finishes first. One rejected load rejects the whole call, so a broken
  // feature is not silently left out.
  const modules = await Promise.all(files.filter((file) => existsSync(file)).map(load));
  // An `art.ts` that is already imported by name above is found by the scan as well. If it has no
  // export called `art`, the value here is undefined, which `Object.assign` skips. If two features
  // use the same group name, the one listed later replaces the other's whole list; the lists are
  // not joined.
  return Object.assign({}, ...modules.map(({ art }) => art));
}

/** All pictures by group. The pictures of a group are loaded together when the first one is needed. */
export const drawings: Record<string, Picture[]> = {
  ui,
  marks,
  items,
  tokens,
  entries,
  companions,
  decorations,
  emojis,
  people,
  roles,
  scenes,
  posters,
  skills,
  start: [...start, logo],
  stream,
  styles,
  auctionArt,
  guild: [...guildArt, ...supportArt],
  guildBattleArt,
  guildCamps,
  smallMaps: maps.map((map) => small(map.picture)),
  arenaArt,
  climbingArt,
  dungeonArt,
  dungeonMaps,
  mapArt,
  battleWords,
  battleIcons,
  battleGrounds,
  petArt,
  heroArt,
  heroHalls,
  valhallaBoardArt,
  valhallaBoardGrounds,
  teamFightArt,
  teamFightGround,
  linkArt,
  teamThings,
  teamRunArt,
  teamRunBanners,
  teamRunScenes,
  curioArt,
  artifactArt,
  ...largeArtifacts,
  orbArt,
  orbPages,
  soulArt,
  soulHuntArt,
  soulHuntScenes,
  elfArt,
  elfHalls,
  fateArt,
  gemArt,
  bloodArt,
  boardArt,
  mountArt,
  ...festivalArt,
  ...seasonArt,
  ...gardenArt,
  ...gourdArt,
  alchemyArt,
  shopArt,
  offerArt,
  cardArt,
  chatArt,
  mailArt,
  marqueeArt,
  modeArt,
  topArenaArt,
  topArenaGrounds,
  ladderArt,
  shareArt,
  inviteArt,
  momentsArt,
  praiseArt,
  buffArt,
  vaultArt,
  loopArt,
  puzzleArt,
  forgeArt,
  packArt,
  returnArt,
  returnGate,
  ...fundArt,
  ...packShopArt,
  ...openingArt,
  ...kiteArt,
  ...herbArt,
  packetArt,
  ...knifeArt,
  ...pagodaArt,
  ...passwordArt,
  snowmanArt,
  starBoatArt,
  starRiver,
  suitDrawArt,
  huntArt,
  newYearArt,
  eggArt,
  boxArt,
  treasuryArt,
  wheelArt,
  hostGuides,
  luckyYard,
  ...(await artOfFeatures()),
};

/**
 * Flattens one level, from groups to pictures, in the order of the record. A picture that stands
 * in two groups appears twice, and a group replaced by a later spread with the same name does not
 * appear at all.
 */
export const allPictures: Picture[] = Object.values(drawings).flat();
