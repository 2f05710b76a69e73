import { GameModules } from '../../../core/modules/GameModules';
import type { AttrItemData } from '../../../ui/popups/cells/AttrItem';
import type { Attributes } from '../../../ui/values/attributes';

/** What the growth systems tell of another player's records. One that is not built yet is absent. */
interface Systems {
  PetModel: { addLevelPercent(value: number, level: number): number };
  PetSoulModel: { getSkillDataListByData(soul: object, own: boolean): object[] };
  MountModel: {
    GetMountSkillByData(mount: object): { id: number; level: number; star: number } | null;
    CreateMountAttrList(mount: object): AttrItemData[];
  };
  ArtifactModel: {
    checkArtifactSkillIsFit(artifact: object): boolean;
    getQuenchAttrByData(artifact: object): AttrItemData[];
    getArtifactAttrListByData(artifact: object, color: number, light: boolean, locked: boolean): AttrItemData[];
  };
  BloodlineModel: {
    parseBloodlineData(bloodline: object): object;
    getBloodlineSkillListInfoByIdAndTier(id: number, tier: number): object[];
  };
  GemModel: { getGemAttrList(): number[] };
  CuriosModel: { getCuriosAttrTypeList(): number[] };
}

export const systems = GameModules as unknown as Partial<Systems>;

type Rows<Row> = Record<number | string, Row | undefined>;

declare module '../../../core/config/rows' {
  interface TableColumns {
    'role/others/details/records': {
      PetConfig: Rows<{ quality: number; attrs: Attributes; attrsUp: Attributes }>;
      PetBaseConfig: { fightAttrsRate: number[] };
      /** By pet and level of the skill. */
      PetSkillConfig: Rows<Rows<{ petLevel: number; level: number; skill: number; extraSkill?: number }>>;
      PetPassiveSkillConfig: Rows<{ quality: number; type: number }>;
      SpiritConfig: Rows<{ appearId: number }>;
      FormationConfig: Rows<{ appearId?: number }>;
      ArtifactConfig: Rows<{ quality: number; type: number }>;
      /** By group and level. */
      ArtifactElementSkillConfig: Rows<Rows<{ elementType: number; skillId: number }>>;
      BloodlineConfig: Rows<{ appearId: number }>;
      /** By quality and tier. */
      BloodlineGradeConfig: Rows<Rows<{ attrs: Attributes }>>;
      ElfBaseConfig: { fightPlan: Rows<number[]> };
      ValhallaBaseConfig: { skillCountLimit: number };
      ValhallaConfig: Rows<{ quality: number; type: number }>;
    };
  }
}
