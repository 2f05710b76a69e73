/*
 * Adds the maple and snow maps to the configuration, with the animals that first appear there. One
 * short list of scenes feeds both MapConfig and SceneConfig, so a map and its scene share their
 * id.
 */
import { words } from '../kit';
import { maple, snow } from '../main/maps';

const monsters: [id: number, name: number, figure: string][] = [
  [1004, words('灵角鹿'), 'deer'],
  [1005, words('竹林熊'), 'panda'],
  [1006, words('雪原狼'), 'wolf'],
  [1007, words('踏雪虎'), 'tiger'],
];

/**
 * The file comes from the map itself, which keeps the names of the small pictures in step with it.
 * The id also selects the cloud movement through id % 2: 1002 gets 0 and 1003 gets 1.
 */
const scenes = [
  { id: 1002, file: maple.file, mapName: words('红枫坡'), mapBossBg: 'poster_dungeon_png' },
  { id: 1003, file: snow.file, mapName: words('听雪谷'), mapBossBg: 'poster_valhalla_png' },
];

/** The maps that become available with higher levels of the treasure box. */
export const tables = {
  MapConfig: Object.fromEntries(
    scenes.map(({ id }) => [
      id,
      {
        id,
        type: 1,
        sceneId: id,
        chatShow: 1,
        bornPoints: [
          { x: 700, y: 820 },
          { x: 840, y: 880 },
          { x: 760, y: 720 },
        ],
      },
    ]),
  ),
  MonsterConfig: Object.fromEntries(
    monsters.map(([id, monsterName, monsterShow]) => [id, { id, monsterName, monsterShow }]),
  ),
  SceneConfig: Object.fromEntries(
    scenes.map(({ id, file, mapName, mapBossBg }) => [
      id,
      {
        id,
        mapfilename: file,
        miniMap: `${file}_small`,
        bmMap: `${file}_small`,
        mapName,
        mapBossBg,
        mapBgm: 'mapBgm001_mp3',
        mapCloud: { res: ['map_cloud_png'], moveType: id % 2 },
      },
    ]),
  ),
};
