import { bind, Label, Node, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { StepsDialog } from '../../common/StepsDialog.ts';
import { videoDesConfigTable } from '../../generated/VideoDesConfigTable/VideoDesConfigTable.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';

declare global {
  interface ApcMembers {
    NoviceVideoGuideDialog?: typeof NoviceVideoGuideDialog;
  }
}

interface Launch {
  videoID: number;
  closeCallBack?: () => void;
}

/** The pictures of each lesson, by the last part of its file's name, and what happens in them. */
const LESSONS: Readonly<Record<string, readonly [prefix: string, ...captions: string[]]>> = {
  plant: [
    'fram0',
    '点击一块空闲的农田',
    '挑选想种的作物',
    '按住作物，拖到农田上',
    '不松手，可以接着种好几块',
    '作物会一天天长大',
    '着急的话，点击农田可以加速',
    '成熟以后，再点击农田',
    '再点一次，或者用镰刀收割',
    '收获的作物放进仓库',
  ],
  road: [
    'road0',
    '点击建造按钮',
    '在装饰物里选择公路',
    '挑选一种路',
    '在空地上滑动手指',
    '沿原路滑回来就能撤销',
    '铺好以后，点击确定保存',
  ],
  feed: ['cattle0', '点击奶牛场', '用饲料喂养奶牛', '吃饱以后就能收取牛奶'],
  factory: ['produce0', '点击饲料厂', '按住饲料，拖到机器上', '生产完成后，点击收取'],
};

/** Shows in pictures how something is done on the farm. */
export class NoviceVideoGuideDialog extends StepsDialog {
  static override PrefabRoute = R['manor-otherPre'].view_task.view.noviceGuide_dialog.dialog.NoviceVideoGuideDialog;

  declare extra: Launch | null;
  override speicalZIndex = 701; // above the guide that opens it
  override touchMask = false;
  protected override readonly pictureSize = 240;
  @bind(Node) btn_know!: Node;
  @bind(Label, 'lbl_title') label_instructions!: Label;

  private get launch(): Launch | null {
    return this.extra;
  }
  private get lesson() {
    return videoDesConfigTable.get(this.launch?.videoID ?? 0);
  }

  protected override get steps() {
    const [prefix, ...captions] = LESSONS[this.lesson?.videoFile.split('/')[2] ?? ''] ?? [''];
    const { guidePage } = R['manor-res'].image;
    return captions.map((text, i) => [text, guidePage.intoRes(SpriteFrame, `${prefix}${i + 1}`)] as const);
  }

  override onInit(): void {
    if (!this.lesson) console.error('视频ID错误:', this.launch?.videoID);
    super.onInit();
    this.label_instructions.string = this.lesson?.title ?? '';
    onTap(this.btn_know, this.onClickClose, this);
  }

  override onClose(): void {
    this.launch?.closeCallBack?.();
  }
}

skipManager.registerForUILayer(SkipID.NoviceVideoGuideDialog, NoviceVideoGuideDialog);
apc.defineVar('NoviceVideoGuideDialog', NoviceVideoGuideDialog);
