import { dayOf } from '../core/days';

const heading = (text: string): string => `<font size="28" color="#a26f1d">${text}</font>`;

/** The hub offers the first three games of the list. Every day another one leads, so that all have their turn. */
function gamesOfToday(now: number): string {
  const games = [1, 2, 5, 3, 6, 4, 7];
  const first = dayOf(now) % games.length;
  return JSON.stringify([...games.slice(first), ...games.slice(0, first)]);
}

/** Parameters that the operator sets for all clients, by name. Others keep the client's defaults. */
export const params: Record<string, string | ((now: number) => string)> = {
  subGameOrder: gamesOfToday,
  userAgreementTiming: '1',
  testPay: '1',
  probShow: '1',
  /** Pets can be merged automatically in the background. */
  petAutoCompose: '1',
  rebateSwitch: '1',
  AdBird: '{"openDay":7,"serverId":[[1,99999]]}',
  loginCountdown: '1',
  serviceTip: '遇到问题时，请复制客服号，在聊天软件中与我们联系\n每日 9:00 至 21:00 有人值守',
  serviceQQ: '800100200',
  noticeText_cn: `${heading('欢迎来到云游问道！')}

山中一日，世上千年。愿你在此结识良伴，寻得大道。

${heading('初入仙途')}
· 点击宝箱，打败跳出来的妖兽，就能得到装备
· 跟着任务走，每一步都有奖励
· 宝箱等级越高，装备的品质越好

${heading('温馨提示')}
· 请记好自己的账号和密码，不要告诉他人
· 修行虽好，也要记得休息`,
  noticeText_tw: `${heading('歡迎來到雲遊問道！')}

山中一日，世上千年。願你在此結識良伴，尋得大道。

${heading('初入仙途')}
· 點擊寶箱，打敗跳出來的妖獸，就能得到裝備
· 跟著任務走，每一步都有獎勵
· 寶箱等級越高，裝備的品質越好

${heading('溫馨提示')}
· 請記好自己的帳號和密碼，不要告訴他人
· 修行雖好，也要記得休息`,
  noticeText3_cn: `${heading('新区开启')}\n\n云起新区已经开放。老区的道友也可以在登录时点击换区，另起一段修行。`,
  noticeText3_tw: `${heading('新區開啟')}\n\n雲起新區已經開放。老區的道友也可以在登入時點擊換區，另起一段修行。`,
};
