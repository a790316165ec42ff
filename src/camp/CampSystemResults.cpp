/*
 * Closes the camp: it asks whether to rest, sends the result of a told story and shows what that
 * story has brought. UpdateCampResult serves both endings and tells them apart by
 * TargetDramaSceneId. For a story it sends DramaResult, then has UpdateCommonResult gather the
 * gains into one BondResultStartData for BondResultManager. The two Create methods return nothing
 * when their part has no gain or progress to show.
 */
#include "audio/AudioManager.hpp"
#include "bond/BondResultManager.hpp"
#include "camp/CampSystem.hpp"
#include "core/Message.hpp"
#include "core/SceneDefine.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/bond/Bonds.hpp"
#include "hub/camp/Camps.hpp"
#include "hub/panel/AbilityPanels.hpp"
#include "records/master/drama.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/tutorial.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

// ---- everybody lies down

Routine CampSystem::UpdateRestAsk()
{
    const auto question = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    question->EnableHeader = false;
    question->ButtonSet = Dialog::ButtonSetType::YesNo;
    question->Message = Message::Get(MstMessageTypeEnum::CampRestAsk);
    // Yes arrives in CampResult with the target UpdatePlay has cleared, so a rest sends no drama
    // result; any other answer goes back to Play.
    _stateMachine.Next(
        co_await DialogManager::Ask(question) == Dialog::ButtonType::Yes ? State::CampResult : State::Play);
}

// ---- after a talk

Routine CampSystem::UpdateCampResult()
{
    // No story was told, so the sound is stopped and the camp finishes with nothing sent.
    if (_workData.TargetDramaSceneId < 1)
    {
        AudioManager::StopBgmAll();
        AudioManager::StopAmbAll();
        _stateMachine.Next(State::Finish);
        co_return;
    }
    // Has to be read before the result is sent, because UpdateCommonResult reads the same maximum
    // afterwards. If sending raises it from 60 to 65, the start data carries both numbers; read
    // later, both would be 65.
    const int64_t levelMax = GetCharaMaxLv(&Hub()->User());
    const auto [unlocked, gained] = co_await Hub<Camps>()->SendCampResult(_workData.DramaResult);
    if (!gained) // refused
    {
        // Nothing was gained, so the player goes back to Play and not on to Finish.
        co_yield ReturnUntold();
        co_return;
    }
    if (unlocked && !unlocked->UnlockDramaSceneIds.empty())
        AppPrefs::SetNewOpenCampDramas(unlocked->UnlockDramaSceneIds); // the next camp there tells of them
    // Without a character actor at the target position there is no style or character to report
    // on, and the story part is left out.
    const auto teller = _workData.GetCharaActor(_workData.TargetFieldPos);
    co_yield UpdateCommonResult(gained, unlocked,
        teller ? CreateBondStoryResultSetting(teller->GetStyleId(), teller->GetCharaId(), _workData.TargetDramaSceneId)
               : std::nullopt,
        levelMax);
    co_yield ShowTutorial(MstTutorialSceneTypeEnum::CampAfterDrama);
    AudioManager::StopAll();
    _stateMachine.Next(State::Finish);
}

// ---- what a talk or a meal has brought

Routine CampSystem::UpdateCommonResult(Ref<CalcBond::Result> bondResult,
    Ref<StoryProgress::UnlockDramaResult> unlockDramaResult,
    std::optional<BondStoryResult::Setting> bondStoryResultSetting, int64_t beforeCharaLvMax)
{
    // Collected while the camp's data is still at hand. The bond part compares the new total with
    // CurrentTeamBondPoint, so this must run after the result is in.
    BondResultStartData startData{.WorldLayerId = Camp().WorldLayerId,
        .Difficulty = GetDifficulty(),
        .DramaResult = _workData.DramaResult,
        .ProgressSetting = std::move(bondStoryResultSetting),
        .WorldLayerBondUpSetting = CreateWorldLayerBondUpSetting(bondResult),
        .AwakenedPanels = Hub<AbilityPanels>()->GetAbilityPanelTable().GetUnlockChangedList(
            MstAbilityPanelConditionTypeEnum::DramaSceneRead),
        .BeforeCharaLvMax = beforeCharaLvMax,
        .AfterCharaLvMax = GetCharaMaxLv(&Hub()->User()),
        .RequestBgmCue = BgmMap::BundleCue::Bgm_ADVResult};
    // The unlock result may be null; the field then keeps its default.
    if (unlockDramaResult)
        startData.UnlockDramaResult = *unlockDramaResult;
    // The camp is hidden before the results come up, and this routine does not show it again.
    SetDisplay(DisplayFlag::Field, false);
    SetDisplay(DisplayFlag::UI, false);
    UIUtil::SetDisplay(_resource.StatusInfoRoot, false);
    const auto results = BondResultManager::Instance();
    co_yield results->NoticeBondResult(std::move(startData));
    co_yield Hub<StoryProgress>()->NoticeDramaResultInfo(unlockDramaResult);
    // Unloading waits until both notices are done and names the camp's scene.
    co_yield results->Unload(SceneDefine::GetName(SceneDefine::StaticScene::CampSystem));
}

std::optional<ResultWorldLayerBondUp::Setting> CampSystem::CreateWorldLayerBondUpSetting(
    const Ref<CalcBond::Result>& bondResult) const
{
    const int64_t total = Hub<Bonds>()->GetTotalBondPoint(Camp().WorldLayerId);
    // A page is made only when the total has risen: 120 before and 120 now gives none, 120 before
    // and 135 now gives one with a total of 135.
    if (!bondResult || _workData.CurrentTeamBondPoint >= total)
        return std::nullopt;
    ResultWorldLayerBondUp::Setting setting{.TotalBondPoint = total, .BondResult = bondResult};
    for (const auto& actor : _workData.CharaActors)
        setting.UsedStyleIds.push_back(actor->GetStyleId());
    return setting;
}

std::optional<BondStoryResult::Setting> CampSystem::CreateBondStoryResultSetting(
    int64_t styleId, int64_t charaId, int64_t targetDramaId) const
{
    const auto& master = Master();
    const auto story = master.Get<MstDramaSceneRecord>().Get(targetDramaId);
    // Only Sub and KeyChara scenes count towards a character's story, so a Varnel scene ends here,
    // as does an id without a record.
    if (!story
        || (story->SceneType != MstDramaSceneTypeEnum::Sub && story->SceneType != MstDramaSceneTypeEnum::KeyChara))
        return std::nullopt;
    const MstQuestDifficultyEnum difficulty = GetDifficulty();
    const int64_t layerId = Camp().WorldLayerId;
    const auto progress = Hub<StoryProgress>()->CreateStoryProgressData(difficulty, layerId, charaId);
    // Steps or people still to be heard are each enough for a page; it is dropped when both are
    // lacking.
    if (progress.StepNumMax == 0 && progress.NeedCharaDatas.empty())
        return std::nullopt;
    auto needCharaDramas = List<int64_t>::Empty(); // one for each person who has to be heard first
    for (const auto& need : progress.NeedCharaDatas)
        needCharaDramas.push_back(need.OwnDramaId);
    // Counted from the Another list whatever the present difficulty is. With 3 steps and 5 entries
    // in that list, TotalStoryNum below is 3 on Another and 5 elsewhere.
    const int64_t withNight =
        int64_t(StoryProgress::GetKeyCharaDramaList(MstQuestDifficultyEnum::Another, layerId, charaId).size());
    // StepNo counts from 1 and StepCurrentIndex from 0, so step 3 becomes index 2.
    return BondStoryResult::Setting{.Difficulty = difficulty,
        .WorldLayerId = layerId,
        .StyleId = styleId,
        .CharaId = charaId,
        .StepMax = progress.StepNumMax,
        .StepCurrentIndex = progress.StepNo - 1,
        .ClearDramaSceneId = targetDramaId,
        .TotalStoryNum = difficulty == MstQuestDifficultyEnum::Another ? progress.StepNumMax : withNight,
        .NeedCharaDramas = needCharaDramas,
        .UnlockAbilityPanelList = Hub<AbilityPanels>()->GetAbilityPanelTable().GetUnlockChangedList(
            MstAbilityPanelConditionTypeEnum::DramaSceneRead)};
}

} // namespace App
