/*
 * Adds the types of the config tables used for other players' records to the shared
 * `TableColumns`, by declaration merging. It has no effect at run time.
 */
import type { Rows } from '../../../core/config/rows';
import type { Attributes } from '../../../ui/values/attributes';

/**
 * Merging needs this file to be a module, which the imports above ensure.
 */
declare module '../../../core/config/rows' {
  interface TableColumns {
    'role/others/details/records': {
      PetConfig: Rows<{ quality: number; attrs: Attributes; attrsUp: Attributes }>;
      PetBaseConfig: { fightAttrsRate: number[] };
      /** By pet, then by skill level. */
      PetSkillConfig: Rows<Rows<{ petLevel: number; level: number; skill: number; extraSkill?: number }>>;
      PetPassiveSkillConfig: Rows<{ quality: number; type: number }>;
      SpiritConfig: Rows<{ appearId: number }>;
      /**
       * Without `appearId` the wings panel falls back to a picture.
       */
      FormationConfig: Rows<{ appearId?: number }>;
      ArtifactConfig: Rows<{ quality: number; type: number }>;
      /** By group, then by level. */
      ArtifactElementSkillConfig: Rows<Rows<{ elementType: number; skillId: number }>>;
      /**
       * By plan number, then by slot, where index 0 belongs to slot 1.
       */
      ElfBaseConfig: { fightPlan: Rows<number[]> };
      ValhallaBaseConfig: { skillCountLimit: number };
      ValhallaConfig: Rows<{ quality: number; type: number }>;
    };
  }
}
