/*
 * Returns the first entry of the launcher's questionnaire parameter, or null when that list is
 * empty.
 */
import { BaseClass } from '../../core/modules/BaseClass';
import { AppInfo } from '../../launcher/app/AppInfo';

/** The operator's current survey. */
export class QuestionnaireModel extends BaseClass {
  getQuestionInfo(): { url: string } | null {
    return AppInfo.params.questionnaire[0] ?? null;
  }
}
