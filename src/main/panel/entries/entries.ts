import type { RuleIconBase } from '../../../core/icons/RuleIconBase';
import { registry } from '../../../core/modules/registry';
import { type RedTreeNodeData, RedTrees } from '../../../core/red/trees';
import type { DisplayObject } from '../../../engine';

/** Button → the rule that decides whether it shows, and what a tap does. */
export const roleEntries = {
  formationBtn: 'FormationIconRule',
  mountBtn: 'MountIconRule',
  fateBtn: 'FateIconRule',
  petBtn: 'PetIconRule',
  petSoulBtn: 'PetSoulIconRule',
  spiritBtn: 'SpiritIconRule',
  artifactBtn: 'ArtifactIconRule',
  fishBtn: 'FishIcon2Rule',
  valhallaBtn: 'ValhallaIconRule',
  bloodlineBtn: 'BloodlineIconRule',
  curIosBtn: 'CuriosIconRule',
  elfBtn: 'ElfIconRule',
  lockBtn1: 'MainLockIconRule',
  lockBtn2: 'MainLockIconRule',
};

export const entries = {
  guildBtn: 'AllianceIconRule',
  farmBtn: 'FarmIconRule',
  raidBtn: 'RaidIconRule',
  arenaBtn: 'AdventureIconRule',
  mailBtn: 'MailIconRule',
  goThroughBtn: 'RealmRouteIconRule',
  chatGroup: 'ChatIconRule',
  bagBtn: 'BagIconRule',
  autoBtn: 'AutoIconRule',
  summonBossBtn: 'SummonBossIconRule',
  firstRechargeBtn: 'FirstRechargeIconRule',
  activityBtn: 'ActivityPopLayerIconRule',
  limitPackageBtn: 'LimitPackageIconRule',
  ttSideBtn: 'GuideTTSideIconRule',
  desktopBtn: 'GuideDesktopIconRule',
  ttSignInBtn: 'GuideTTSignInIconRule',
  pcLoginBtn: 'PCLoginIconRule',
  wxMomentBtn: 'WXMoments2IconRule',
  newbieFastOpenGroup: 'NewbieFastOpenIconRule',
  superGiftBtn: 'SuperGiftIconRule',
  welfarePackageBtn: 'WelfarePackageIconRule',
  IdlePrivilegeCardOnLeftBtn: 'IdlePrivilegeCardOnLeftIconRule',
  fishLimitOnLeftBtn: 'FishLimitPopupPackageOnLeftIconRule',
  btnSwitchMap: 'ChangeMainPanelIconRule',
  btnWanYouFestival: 'WeWanyouFestivaIconlRule',
  huaweiShopBtn: 'HuaweiShopIconRule',
  ttDownloadBtn: 'DownloadGiftPanelIconRule',
  chainPackageBtn: 'ChainPackageIconRule',
  guideZFBSignInBtn: 'GuideZFBSignInIconRule',
  IdlePrivilegeCardOnTopBtn: 'IdlePrivilegeCardOnTopIconRule',
  boxPrivilegeCardOnTopBtn: 'BoxPrivilegeCardOnTopIconRule',
  groupInvestGame: 'InvestGameIconRule',
  btnPreset: 'PresetIconRule',
  zfbWufuBtn: 'ZfbWufuIconRule',
  wxIMBtn: 'HorseRaceIconRuleWX',
};

type Rule = new (button: DisplayObject) => RuleIconBase;
interface Answers {
  checkShowIcon?(): unknown;
  redEventListFun?(): readonly string[];
}

/** The rule of an entry; nothing when what lies behind it is not built, so that it never shows. */
export function ruleOf(name: string): Rule | undefined {
  const rule = registry.get(name) as (Rule & Answers) | undefined;
  const neverShows = rule?.checkShowIcon && !rule.checkShowIcon() && !rule.redEventListFun?.().length;
  return neverShows ? undefined : rule;
}

type Node = [tree: RedTreeNodeData, id: string];

const { YangchengTree, BtnGroupShowRedTree } = RedTrees;

/** Button → what its red dot stands for. */
export const roleDots: Record<string, Node> = Object.fromEntries(
  Object.entries({
    formationBtn: 'Formation',
    mountBtn: 'SwordIcon',
    fateBtn: 'Fate',
    petBtn: 'Pet',
    petSoulBtn: 'PetSoul',
    spiritBtn: 'Spirit',
    artifactBtn: 'Artifact',
    fishBtn: 'fishIcon',
    valhallaBtn: 'Valhalla',
    bloodlineBtn: 'Bloodline',
    curIosBtn: 'Curios',
    elfBtn: 'Elf',
  }).map(([button, id]) => [button, [YangchengTree, id]]),
);

export const dots: Record<string, Node> = {
  raidBtn: [RedTrees.RaidRedTree, 'Raid'],
  guildBtn: [RedTrees.GuildTree, 'Guild'],
  mailBtn: [RedTrees.MailRedTree, 'Mail'],
  goThroughBtn: [RedTrees.RealmRedTree, 'Realm'],
  farmBtn: [RedTrees.FarmRedTree, 'Farm'],
  arenaBtn: [RedTrees.AdventureRedTree, 'Adventure'],
  activityBtn: [BtnGroupShowRedTree, 'BtnGroupShow'],
  bagBtn: [RedTrees.BagRedTree, 'BagView'],
  summonBossBtn: [RedTrees.SummonBossRedTree, 'SummonBoss'],
  superGiftBtn: [RedTrees.SuperGiftRedTree, 'SuperGiftOnLeft'],
  IdlePrivilegeCardOnLeftBtn: [RedTrees.IdlePrivilegeCardRedTree, 'IdlePrivilegeCard'],
  wxMomentBtn: [BtnGroupShowRedTree, 'WxMoment'],
};
