import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { VTAppBar, VTLifecycleState, VTNetPageMixin } from '@/infra/base';
import { askServer } from '@/infra/util/ask_server';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { ServerErrorView } from '@/infra/widget/loading/error';
import {
  type CourseMilestoneSummary,
  ReqOfGetUserMilestone,
  type RespOfGetUserMilestone,
  type UserCourseUnit,
} from '@/protocol/common';
import { Box, Column, Curves, Expanded, PageController, PageView, view } from '@/toolkit';
import { LearnMaterialCategoryBar } from './learn_material_category_bar';
import { LearnMaterialLevelPage } from './learn_material_level_page';

/** Asks the server for the learner's own milestone. */
const CURRENT_MILESTONE = 0n;
const PAGE_TURN = { duration: 375, curve: Curves.easeInOut };

export interface LearnMaterialPageProps {
  /** For analytics. */
  enterFrom: string;
}

/** The course, one milestone to a page. Each visit to a milestone reloads it and shows its cached units meanwhile. */
class LearnMaterialPageState extends VTNetPageMixin(VTLifecycleState<LearnMaterialPageProps>) {
  private _milestones: readonly CourseMilestoneSummary[] = [];
  private _selectedIndex = 0;
  private readonly _unitsByMilestone = new Map<bigint, readonly UserCourseUnit[]>();
  /** One entry for each request that has not succeeded. A cached milestone listed here is not requested again. */
  private readonly _requestingIds: bigint[] = [];
  /** The milestones whose latest request has failed. */
  private readonly _failedIds = new Set<bigint>();
  private _isFirstOpen = true;
  private readonly _pageController = this.own(new PageController());

  override initState() {
    super.initState();
    void this.loadData();
    void TallyoUtil.onEventV3('enter_page', { content: 'textbook', enter_from: this.widget.enterFrom });
  }

  override async request() {
    const response = await getUserMilestone(CURRENT_MILESTONE);
    const index = response?.milestones.findIndex(({ id }) => id === response.milestoneId) ?? -1;
    return () => {
      if (response && index >= 0) {
        this._milestones = response.milestones;
        this._selectedIndex = index;
        this._unitsByMilestone.set(response.milestoneId, response.userUnits);
        this._pageController.jumpToPage(index);
        void TallyoUtil.onEventV3('enter_page', { content: 'lesson_list', enter_from: 'home' });
      }
      if (this._milestones.length > 0) this.setNormalState();
      else this.setNetErrorState();
    };
  }

  override buildAppBar(): ReactNode {
    return <VTAppBar titleText="教材" />;
  }

  buildDataWidget(): ReactNode {
    return (
      <Box color={Palette.background}>
        <Column cross="stretch">
          <LearnMaterialCategoryBar
            categoryList={this._milestones}
            selectedIndex={this._selectedIndex}
            onSelect={(index) => this._onCategoryTap(index)}
          />
          <Expanded>
            <PageView
              controller={this._pageController}
              itemCount={this._milestones.length}
              itemBuilder={(index) => this._buildMilestone(this._milestones[index]!.id)}
              onPageChanged={(index) => this._select(index)}
            />
          </Expanded>
        </Column>
      </Box>
    );
  }

  private _buildMilestone(id: bigint): ReactNode {
    const units = this._unitsByMilestone.get(id);
    if (units) return <LearnMaterialLevelPage model={units} isFirstOpen={this._isFirstOpen} />;
    if (!this._failedIds.has(id)) return this.buildLoadingWidget();
    return <ServerErrorView retryClosure={() => this.setState(() => void this._requestCategoryData(id))} />;
  }

  private _onCategoryTap(index: number): void {
    this._select(index);
    void TallyoUtil.onEventV3('change', { content: 'change_tab' });
    void this._pageController.animateToPage(index, PAGE_TURN);
  }

  private _select(index: number): void {
    this.setState(() => (this._selectedIndex = index));
    void this._requestCategoryData(this._milestones[index]!.id);
  }

  private async _requestCategoryData(id: bigint): Promise<void> {
    if (this._unitsByMilestone.has(id) && this._requestingIds.includes(id)) return;
    this._requestingIds.push(id);
    this._failedIds.delete(id);
    const response = await getUserMilestone(id);
    if (response) {
      this._isFirstOpen = false;
      this._unitsByMilestone.set(id, response.userUnits);
      this._requestingIds.splice(this._requestingIds.indexOf(id), 1);
    } else {
      this._failedIds.add(id);
    }
    if (id === this._milestones[this._selectedIndex]?.id) this.setState();
  }
}

export const LearnMaterialPage = view(LearnMaterialPageState);

async function getUserMilestone(milestoneId: bigint): Promise<RespOfGetUserMilestone | undefined> {
  const response = await askServer((api) => api.GetUserMilestone(ReqOfGetUserMilestone.from({ milestoneId })));
  return response?.errNo === 0 ? response : undefined;
}
