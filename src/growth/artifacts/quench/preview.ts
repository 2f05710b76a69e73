import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { listWindow } from '../../../ui/lists';
import { Showcase, type ShowcaseData } from '../../../ui/popups';
import { elementPicture, elementWords, elementWordsOf, levelOf, matchLine, nameOf, pictureOf } from '../describe';
import { type Artifact, ArtifactType, quenchAttributes, shownQuality, typeOf } from '../rules';

const SKILLS = 30035026; // 技能一览
const tables = () => GameModules.Config;

/** Possible elemental skills of a type of artifacts. */
export const ArtifactQuenchSkillPreviewPanel = listWindow<[type?: ArtifactType]>({
  title: SKILLS,
  cell: 'ArtifactSkillInfo',
  rows: (type = ArtifactType.Main) =>
    Object.values(tables().ArtifactElementSkillDescConfig ?? {})
      .flatMap((row) => (row?.type === type ? [row] : []))
      .sort((a, b) => a.priority - b.priority)
      .map(({ id, elementType, desc }) => ({
        icon: elementPicture(elementType),
        name: elementWords(elementType, id, 1).name,
        desc: text(desc),
      })),
});

/** Result of a quenching. */
export class ArtifactQuenchResultPanel extends Showcase<[artifact: Artifact]> {
  protected override describe(artifact: Artifact): ShowcaseData {
    const { quenchLv, attr } = artifact;
    const [now, before] = [quenchLv, quenchLv - 1].map((times) =>
      quenchAttributes(tables(), typeOf(tables(), artifact), times, attr.level),
    );
    const skill = elementWordsOf(artifact);
    const match = matchLine(artifact, quenchLv);
    return {
      title: say('淬炼成功'),
      picture: pictureOf(artifact),
      name: nameOf(artifact),
      quality: shownQuality(tables(), artifact),
      mark: elementPicture(artifact.element),
      note: say('{0}  淬炼{1}次', levelOf(artifact), quenchLv),
      desc: skill && `<b>${skill.name}</b>${skill.off ? `　${say('未相合，不生效')}` : ''}<br>${skill.desc}`,
      lines: [
        ...Object.entries(now).map(([id, val2]) => ({ id: Number(id), val: before[id] ?? 0, val2 })),
        ...(match.lock ? [] : [match]),
      ],
    };
  }
}
