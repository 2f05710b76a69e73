// biome-ignore-all lint/plugin: these rules hold in mainland China only
import { BaseClass } from '../../core/modules/BaseClass';
import { UserInfo } from '../../core/session/UserInfo';
import { launchOption } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { GameServer } from '../clock/GameServer';

const ADULT = 18;
/** Weights of the first 17 digits of an identity number, and the check digit for each remainder. */
const WEIGHTS = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2];
const LAST = '10X98765432';

const identityCitys: Record<string, string> = {
  11: '北京',
  12: '天津',
  13: '河北',
  14: '山西',
  15: '内蒙古',
  21: '辽宁',
  22: '吉林',
  23: '黑龙江',
  31: '上海',
  32: '江苏',
  33: '浙江',
  34: '安徽',
  35: '福建',
  36: '江西',
  37: '山东',
  41: '河南',
  42: '湖北',
  43: '湖南',
  44: '广东',
  45: '广西',
  46: '海南',
  50: '重庆',
  51: '四川',
  52: '贵州',
  53: '云南',
  54: '西藏',
  61: '陕西',
  62: '甘肃',
  63: '青海',
  64: '宁夏',
  65: '新疆',
  71: '台湾',
  81: '香港',
  82: '澳门',
  83: '台湾',
  91: '国外',
};

/** Limits the playing time of players under 18 to the hours that the regulator allows. The server sends these hours. */
export class YoungPlayManager extends BaseClass {
  isShowingPopYoungAlert = false;
  readonly identityCitys = identityCitys;
  readonly timeoutTips =
    '【防沉迷】亲爱的玩家,根据国家新闻出版署发布的《关于防止未成年人沉迷网络游戏的通知》《关于进一步严格管理切实防止未成年人沉迷网络游戏的通知》,未成年玩家仅可在周五、周六、周日和法定节假日每日的20时至21时登录游戏。请合理安排游戏时间,注意休息哦~';

  /** Players of unknown age are treated as minors. */
  needCheckYoungPlay(): boolean {
    if (UserInfo.age >= ADULT || !AppInfo.inChina) return false;
    const tried = AppInfo.testMode && launchOption('realname') === '1';
    return tried || (RuntimeUtil.isRuntime && AppInfo.FirstName !== 'rilu_');
  }

  checkYoungPlay(): void {
    if (this.isShowingPopYoungAlert || UserInfo.age >= ADULT) return;
    const now = AppInfo.testMode ? this.testWindow() : GameServer.serverTimeMilli;
    const { canPlayToday, canPlayBeginTime = now, canPlayEndTime = now } = UserInfo;
    if (canPlayToday && now >= canPlayBeginTime && now <= canPlayEndTime) return;
    this.isShowingPopYoungAlert = true;
    console.warn('当前年龄', UserInfo.age);
    if (canPlayToday) console.warn('可玩时间', canPlayBeginTime, canPlayEndTime, '当前时间', now);
    else console.warn('当前日期不可玩', new Date(now));
    void platform.alert(this.timeoutTips).finally(() => platform.reload());
  }

  /** In test mode, the device clock is used, and minors can play from 20 to 21 o'clock at weekends. */
  private testWindow(): number {
    const now = new Date();
    if ([5, 6, 0].includes(now.getDay())) {
      UserInfo.canPlayToday = true;
      UserInfo.canPlayBeginTime = new Date(now).setHours(20, 0, 0, 0);
      UserInfo.canPlayEndTime = new Date(now).setHours(21, 0, 0, 0);
    }
    return now.getTime();
  }

  /** Whether an identity number is valid: checks region, birthday and check digit. */
  localCheckIdentityCard(text: string): boolean {
    const match = /^(\d{2})\d{4}(\d{4})(\d{2})(\d{2})\d{3}[\dX]$/i.exec(text);
    if (!match || !this.identityCitys[match[1]]) return false;
    const [, , year, month, day] = match.map(Number);
    const born = new Date(year, month - 1, day);
    if (born.getFullYear() !== year || born.getMonth() !== month - 1 || born.getTime() > Date.now()) return false;
    const sum = WEIGHTS.reduce((total, weight, i) => total + weight * Number(text[i]), 0);
    return LAST[sum % 11] === text[17].toUpperCase();
  }
}
