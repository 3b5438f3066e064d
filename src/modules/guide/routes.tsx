/*
 * Maps the addresses of the onboarding and plan pages to functions that build them. Where a page
 * needs parameters, its function reads them from the route's bundle and passes them on as typed
 * props. The pages come from dynamic imports, so this table doesn't pull in their code itself.
 */
import { type RouteTable, webUrlParam } from '@/infra/router/route_table';
import { lazyPage } from '@/toolkit';

const SkipTest = lazyPage(async () => (await import('./skip_test')).SkipTest);
const GenerateAILesson = lazyPage(async () => (await import('./grade/generate_ai_lesson')).GenerateAILesson);
const JoinWeChatBox = lazyPage(async () => (await import('./training/join_wechat_box')).JoinWeChatBox);
const MakeLearnPlan = lazyPage(async () => (await import('./plan/make_learn_plan')).MakeLearnPlan);
const PlanGuidance = lazyPage(async () => (await import('./plan/plan_guide/plan_guidance')).PlanGuidance);
const LearnReminder = lazyPage(async () => (await import('./plan/learn_reminder/learn_reminder')).LearnReminder);

/**
 * The parameter names are a contract with whoever opens these routes, and they aren't uniform:
 * `backHome` is in camel case, the others in snake case.
 */
export const routes: RouteTable = {
  '//skip_test': (bundle) => (
    <SkipTest campUrl={webUrlParam(bundle, 'camp_url')} noLevel={bundle.getBoolean('no_level')} />
  ),
  '//join_camp': (bundle) => <GenerateAILesson campUrl={webUrlParam(bundle, 'camp_url')} bundle={bundle} />,
  '//join_wechat': (bundle) => (
    <JoinWeChatBox
      newLanding={bundle.getBoolean('new_landing')}
      memberGroup={bundle.getBoolean('member_group')}
      webDebug={bundle.getBoolean('web_debug')}
    />
  ),
  '//make_plan': (bundle) => (
    <MakeLearnPlan
      toHome={bundle.getBoolean('to_home')}
      enterFrom={bundle.getString('log_enter_from')}
      scene={bundle.getString('scene')}
    />
  ),
  '//plan_guide': (bundle) => (
    <PlanGuidance enterFrom={bundle.getString('log_enter_from')} backHome={bundle.getBoolean('backHome')} />
  ),
  '//learn_reminder': () => <LearnReminder />,
};
