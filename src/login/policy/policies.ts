/*
 * Shows long legal texts, each loaded by resource name and split into pieces for a list. Most are
 * windows of their own, whose subclasses supply a title and a resource to the common base class.
 * The probabilities are a page inside another window instead, but load their text through the same
 * function.
 */
import { say } from '../../core/text/say';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer, type List, resources, system, type TextRun } from '../../engine';
import { PolicyTextSplitUtil } from '../notice/PolicyTextSplitUtil';

export interface PolicyTextCell extends PolicyTextCellSkin {}
export class PolicyTextCell extends ItemRenderer<TextRun[]> {
  protected override dataChanged(): void {
    this.descLabel.textFlow = this.data;
  }
}

async function showText(list: List, name: string): Promise<void> {
  const text = await resources.tryLoad(name);
  // If no text arrives, the list stays as it is and no message appears.
  if (text) list.updateData(PolicyTextSplitUtil.split(text));
}

export interface PolicyCommonView extends PolicyCommonViewSkin {}
/** Base class for long texts of the operator. The subclasses differ only in their content. */
export abstract class PolicyCommonView extends BaseEuiView {
  /**
   * Subclasses override both fields, and initUI reads them. It must therefore run after
   * construction, when the values of the subclass are in place.
   */
  title = '';
  res = '';

  protected override initUI(): void {
    this._AddClick(this.b5, this._OnClickClose);
    this._AddClick(this.closeRect, this._OnClickClose);
    this.fontTip.text = this.title;
    // Not awaited: the window can appear before its text does.
    void showText(this.list, this.res);
  }

  _OnClickClose(): void {
    this.Close();
  }

  Close(): void {
    this.CloseSelf();
  }
}

export class AgeTipsUI extends PolicyCommonView {
  override title = say('适龄提示');
  override res = 'shilingtishi_txt';
}

export class ChildrenPrivacyPolicy extends PolicyCommonView {
  override title = say('儿童隐私保护协议');
  override res = 'ertongyinsibaohuzhiyin_txt';
}

export class PersonalInfoUI extends PolicyCommonView {
  override title = say('个人信息收集清单');
  override res = 'gerenxinxishoujiqingdan_txt';
}

export class PrivacyPolicy extends PolicyCommonView {
  override title = say('隐私政策');
  override res = 'yinsizhengce_txt';
}

export class ThirdInfo extends PolicyCommonView {
  override title = say('第三方信息共享清单');
  /**
   * The runtime "quick" has its own text, disanfangxinxigongxiangqingdan-migame_txt; elsewhere the
   * part in the middle is empty.
   */
  override res = `disanfangxinxigongxiangqingdan${system.runtime === 'quick' ? '-migame' : ''}_txt`;
}

export class UserAgreement extends PolicyCommonView {
  override title = say('用户协议');
  override res = 'yonghuxieyi_txt';
}

export interface ProbShowView extends ProbShowViewSkin {}
/** The list of probabilities, as a page of another window. */
export class ProbShowView extends BaseView {
  /**
   * A getter, so the text is looked up when the name is read and not while the module loads.
   */
  static override get NAME() {
    return say('概率公示');
  }
  res = 'gailvgongshi_txt';

  protected override OnOpen(): void {
    this.UpdateContent();
  }

  UpdateContent(): void {
    void showText(this.list, this.res);
  }
}
