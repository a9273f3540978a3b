import { bind, Label, Node, SpriteFrame, VideoClip, VideoPlayer } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import type { RowOf } from '#client/framework/config/ConfigType.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { res } from '#client/framework/res/res-root.ts';
import { logger } from '#engine/log.ts';
import { isThisPfid } from '../../common/mod/functions/screens.ts';
import { StepsDialog } from '../../common/StepsDialog.ts';
import { ChannelType } from '../../framework/sdk/base/enums/type.ts';
import { videoDesConfigTable } from '../../generated/VideoDesConfigTable/VideoDesConfigTable.ts';
import type { VideoDesConfigType } from '../../generated/VideoDesConfigTable/VideoDesConfigType.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';

const log = logger('farm');

declare global {
  interface ApcMembers {
    NoviceVideoGuideDialog?: typeof NoviceVideoGuideDialog;
  }
}

interface Launch {
  videoID: number;
  isLoop?: boolean;
  closeCallBack?: () => void;
}

/** Pictures of each lesson with their captions, by the last part of the video's file name. */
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

/** On these hosts a video player would cover the game. */
const WITHOUT_FILMS = [ChannelType.QQGame, ChannelType.OppoRuntime, ChannelType.Ksong, ChannelType.HuaWeiRuntime];

const keyOf = (videoId: number): string => videoDesConfigTable.get(videoId)?.videoFile.split('/')[2] ?? '';
const filmOf = (videoId: number) => R['manor-res'].video.noviceVideo.intoRes(VideoClip, keyOf(videoId));

/** Preloads the video of a lesson, so that it starts at once. */
export function expectLesson(videoId: number): void {
  if (videoId > 0 && !isThisPfid(WITHOUT_FILMS)) void res.preload(filmOf(videoId));
}

/** Shows how something is done on the farm: as a video, or as pictures if the host can't play it. */
export class NoviceVideoGuideDialog extends StepsDialog {
  static override PrefabRoute = R['manor-otherPre'].view_task.view.noviceGuide_dialog.dialog.NoviceVideoGuideDialog;

  declare extra: Launch | null;
  override speicalZIndex = 701; // above the guide that opens it
  override touchMask = false;
  protected override readonly pictureSize = 240;
  @bind(Node) btn_know!: Node;
  @bind(Label, 'lbl_title') label_instructions!: Label;
  @bind(Node) nd_videoArea!: Node;
  @bind(VideoPlayer) video_guide!: VideoPlayer;
  @bind(Node) nd_pageArea!: Node;

  isLoop = false;
  closeCb: (() => void) | undefined;
  configData: RowOf<VideoDesConfigType> | undefined;

  protected override get steps() {
    const [prefix, ...captions] = LESSONS[keyOf(this.configData?.videoId ?? 0)] ?? [''];
    const { guidePage } = R['manor-res'].image;
    return captions.map((text, i) => [text, guidePage.intoRes(SpriteFrame, `${prefix}${i + 1}`)] as const);
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_know, this.onClickClose, this);
    const film = this.video_guide.node;
    film.on('ready-to-play', () => this.video_guide.play(), this);
    film.on('completed', () => this.isLoop && this.video_guide.play(), this);
    film.on('failed', () => this.showPages('播放失败'), this);
  }

  override onOpen(): void {
    const { videoID = 0, isLoop = false, closeCallBack } = this.extra ?? {};
    this.isLoop = isLoop;
    this.closeCb = closeCallBack;
    this.configData = videoDesConfigTable.get(videoID);
    if (!this.configData) {
      log.error('视频ID错误:', videoID);
      return;
    }
    this.label_instructions.string = this.configData.title;
    if (isThisPfid(WITHOUT_FILMS)) this.showPages();
    else void this.showFilm(videoID);
  }

  private async showFilm(videoID: number): Promise<void> {
    this.nd_videoArea.active = true;
    const { value: clip, err } = await this.retainer.load(filmOf(videoID));
    if (!this.isValid) return;
    if (!clip) {
      this.showPages(err);
      return;
    }
    this.video_guide.node.active = true;
    this.video_guide.clip = clip;
  }

  private showPages(why?: unknown): void {
    if (why !== undefined) log.warn('视频加载失败:', why);
    this.nd_videoArea.active = false;
    this.nd_pageArea.active = true;
    this.showSteps();
  }

  override onClose(): void {
    this.closeCb?.();
  }
}

skipManager.registerForUILayer(SkipID.NoviceVideoGuideDialog, NoviceVideoGuideDialog);
apc.defineVar('NoviceVideoGuideDialog', NoviceVideoGuideDialog);
