/*
 * Turns ids, qualities and types into resource names, mostly by adding them to a fixed prefix.
 * Some methods first look up a row in the tables of GameModules.Config, and an unknown id then
 * gives an empty string, -1 or a default picture instead of an error. The class keeps no state and
 * its members refer to it by name rather than by `this`, so they can be passed around as plain
 * functions. Only the avatar method also asks whether the resource exists.
 */
import { resources } from '../../engine';
import { GameModules } from '../modules/GameModules';
import { text } from '../text/words';

type Id = number | string;

/**
 * Adds types only: the columns that this file reads are merged into the shared table types, and
 * nothing of it exists at run time.
 */
declare module '../config/rows' {
  interface TableColumns {
    'core/resources/ResDataPath': {
      /**
       * `name` is the number of a text, not the text itself; GetItemNameById resolves it.
       */
      AssetsConfig: Rows<{ icon: string; name: number; type: number; quality: number }>;
      AppearanceConfig: Rows<{
        appearance?: string;
        /** Figure of a pet or monster in windows. Default: `appearance`. */
        uiShow?: string;
        picture: string;
      }>;
      ArtifactConfig: Rows<{ iconShow?: string }>;
      FashionConfig: Rows<{ appearIds: number[] }>;
    };
  }
}

/**
 * The table is looked up on each call, so it may be filled after this module loads. A missing
 * table and a missing row both give undefined.
 */
const item = (id: Id) => GameModules.Config.AssetsConfig?.[id];
const appearance = (id: Id) => GameModules.Config.AppearanceConfig?.[id];
/**
 * Makes a function that puts the prefix before a number: 3 gives 'ls_bm_wuxing_3' for elements. 0,
 * null, undefined and '' mean "no icon" and give ''.
 */
const numbered =
  (prefix: string) =>
  (n: Id | null | undefined): string =>
    n ? prefix + n : '';

/** Builds resource names from ids and qualities. */
export class ResDataPath {
  static readonly ROOT = 'resource/assets/';
  static readonly ROOT_MOVIE = 'resource/assets/movie/';
  static readonly ROOT_ICON = 'resource/assets/image/item_single/';
  static readonly EMPTY_STR = '';

  static GetItemFullPath = (name: string): string => `${ResDataPath.ROOT_ICON}${name}.png`;
  static GetImgByID = (id: Id): string => item(id)?.icon ?? '';
  /**
   * Static fields are set from top to bottom, so an alias like this must stay below the member
   * that it copies.
   */
  static GetItemIconById = ResDataPath.GetImgByID;
  static GetItemTypeById = (id: Id): number => item(id)?.type ?? -1;

  static GetItemNameById(id: Id): string {
    // Compared with undefined below, so that text number 0 would still be looked up.
    const name = item(id)?.name;
    return name === undefined ? '' : text(name);
  }

  static GetItemQualityFrameBg = (q: Id): string => `common_frame_${q}`;
  static GetPetQualityFrameBg = (q: Id): string => `ls_bm_frame_${q}`;
  static GetArtifactQualityFrameBg = (q: Id): string => `common_bm_quality_${q}`;
  static GetQualityIconBg = ResDataPath.GetArtifactQualityFrameBg;
  static GetArtifactSkillQualityFrameBg = (q: Id): string => `sb_bm_skillBg_${q}`;
  static GetArtifactSkillQualityFrameBgNew = (q: Id): string => `sb_bm_skillBg_${q}_new`;
  static GetArtifactElementIcon = (e: Id): string => `sbcs_bm_yuansu_${e}`;
  /**
   * `||` rather than `??`, so an empty iconShow also leads to the default icon.
   */
  static GetArtifactMainPanelIconShow = (id: Id): string =>
    GameModules.Config.ArtifactConfig?.[id]?.iconShow || 'main_icon_sb';
  static GetHeroQualityFrameBg = (q: Id): string => `ui_fq_quality_${q}`;
  static GetElfQualityFrameBg = (q: Id): string => `partner_bm_frame_${q}`;
  static GetSkillQualityFrameBg = (q: Id): string => `common_skillFrame_${q}`;
  static GetHeroBustById = (id: Id): string => `icon_heroBust_${id}`;
  static GetValhallaHalfById = (id: Id): string => `hk_icon_bsx_${id}`;
  static GetAppearanceById = (id: Id): string => appearance(id)?.appearance ?? '';
  static GetAppearancePictureById = (id: Id): string => appearance(id)?.picture ?? '';

  /** Figure of a pet or monster in windows. Other figures look the same everywhere. */
  static GetSpineShow = (id: Id = 0): string => appearance(id)?.uiShow || ResDataPath.GetAppearanceById(id);

  static GetElementIcon = numbered('ls_bm_wuxing_');
  static GetTeamFightRaceIcon = numbered('yaoling_bm_race_');
  static GetTeamFightJobIcon = numbered('yaoling_bm_career_');
  /**
   * Without the flag the name ends in '_s': type 2 gives 'ui_mg_bm_2_s', and with the flag
   * 'ui_mg_bm_2', the same name as getRoleRaceImg(2).
   */
  static GetKungfuTypeIcon = (type: Id, flag?: boolean): string => `ui_mg_bm_${type}${flag ? '' : '_s'}`;

  /**
   * An index beyond the list falls back to the first entry: for [81, 82], index 1 gives 82 and
   * index 7 gives 81. An unknown fashion gives -1. Don't pass this directly to map(), which would
   * supply the array position as `index`.
   */
  static GetAppearIdByFashionId(id: Id, index = 0): number {
    const ids = GameModules.Config.FashionConfig?.[id]?.appearIds;
    return ids ? (ids[index] ?? ids[0]) : -1;
  }

  static getOutHead = (id: Id): string => `head_${id}`;
  static getOptionalGiftPackNumberIamge = numbered('dzlb_txt_num_');
  static getValhallaItemQualityFrameBg = (q: Id): string => `ui_hk_frame_${q}`;
  static getQualityFrameBg = (q: Id): string => `ui_xm_frame_${q}`;

  /**
   * Takes an item id, unlike the other frame methods, which take the quality itself.
   */
  static getBloodlineItemQualityFrameBg(id: Id): string {
    const row = item(id);
    return row ? ResDataPath.getQualityFrameBg(row.quality) : '';
  }

  static getRoleRaceImg = (type: Id): string => `ui_mg_bm_${type}`;
  static getBloodlineStarImg = (n: Id | null): string => `xmzjm_icon_xing0${n || '0'}`;
  static getBloodlineHandBookImg = (id: Id): string => `xm_bsx_${id}`;
  /**
   * Ranks 1 to 3 have their own picture; any other rank, 0 included, uses that of rank 3.
   */
  static getRankImgRes = (rank: number): string => `ui_ptjj_bm_d${rank >= 1 && rank <= 3 ? rank : 3}`;

  /** Avatar picture; the default one if the id is unknown. */
  static getPlayerIconByAvatar(id: number | null | undefined): string {
    if (!id || id <= 0) return '';
    // An unknown fashion gives -1 here, which normally has no appearance row, so the picture is ''
    // and the default below applies.
    const picture = ResDataPath.GetAppearancePictureById(ResDataPath.GetAppearIdByFashionId(id));
    if (picture && resources.has(picture)) return picture;
    console.warn('缺少头像icon资源 ', id, ' 或没有头像的外观配置  用默认头像代替');
    return 'head_11301';
  }

  static GetUIEffePath = (name: string): string => `${ResDataPath.ROOT_MOVIE}uiEffe/${name}`;
  static GetUIEffePath2 = ResDataPath.GetUIEffePath;
  static GetMapData = (map: string): string => `${map}/mdata`;
  static GetMapThumbnailPath = (map: string): string => `${map}/small`;
  static GetMapPreviewPath = (map: string): string => `${map}/pk_preview`;
  static GetMapPath = (map: string, a: Id, b: Id): string => `${map}/image/${a}_${b}`;
}
