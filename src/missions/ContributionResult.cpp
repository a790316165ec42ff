/*
 * Plays the result of the last contribution event when a new one begins, and then the bonus its
 * rank brings. StartContributionResult loads the scene behind the loading cover, lets Play
 * register the player and run the cards, and unloads the scene again. The honor card comes and
 * goes by itself, while the bonus card stays until Play removes it together with the record and
 * the window. Without an earlier event the title and the honor card are left out.
 */
#include "missions/ContributionResult.hpp"

#include "art/living/SpineCharaAnimation.hpp"
#include "core/Message.hpp"
#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/event/MstContributionEventRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "records/master/chara.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/user/item_model.hpp"
#include "sns/SnsManager.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

HOVRA_COMPONENT(ContributionResultHonor)
HOVRA_COMPONENT(ContributionResultBonus)
HOVRA_COMPONENT(ContributionResultSequence)

using enum SeMap::BundleCue;

// ---- the last event

void ContributionResultHonor::Bind(SceneFields& fields)
{
    RankingResultCard::Bind(fields);
    fields.Bind(NAMED(_event, _rankIcon, _navigatorRoot, _charaRoot, _rankText, _navigatorNameText, _commentText));
}

// The card holds the load info for as long as it exists, so the character's assets are released
// with it.
void ContributionResultHonor::WhenDestroyed() { _spineLoadInfo.Unload(); }

Routine ContributionResultHonor::Play(int64_t eventId, MstContributionRankEnum rank)
{
    UIUtil::SetDisplay(GetSceneObject(), true);
    _event->SetupContribution(eventId);
    _rankIcon->Initialize(rank);
    UIUtil::SetText(_rankText, GetDisplayName(rank));
    // Not waited for, so the card may come in before the character stands in it.
    LoadNavigator(eventId);
    co_yield ComeIn(Se_Ranking_In);
    co_yield WaitForOk();
    co_yield GoOut();
    UIUtil::SetDisplay(GetSceneObject(), false);
}

void ContributionResultHonor::LoadNavigator(int64_t eventId)
{
    // An id below 1 or a style missing from the master data hides the navigator, and the rest of
    // the card plays as usual.
    const int64_t styleId = ContributionEvents::GetContributionNavigateStyle(eventId);
    const auto style = styleId > 0 ? Master().Get<MstPlayerStyleRecord>().Get(styleId) : nullptr;
    UIUtil::SetDisplay(_navigatorRoot, bool(style));
    if (!style)
        return;
    UIUtil::SetText(_navigatorNameText, GetDisplayName(Master().Get<MstCharaRecord>().Get(style->CharaId)));
    UIUtil::SetText(
        _commentText, FieldOf(GetNavigator(eventId, styleId), &MstContributionNavigateRecord::ResultMessage));
    const auto show = [this](const SpineManager::Load& load)
    {
        // A failed load, or a prefab without the animation component, leaves the name and the
        // comment without a moving face.
        const auto person = load && load->Result() ? Instantiate(load->Result(), _charaRoot) : nullptr;
        if (const auto living = person ? person->Get<SpineCharaAnimation>() : nullptr)
            living->PlayFaceAnim(MstDramaCharaFaceTypeEnum::Default);
    };
    SpineManager::LoadSpineByImageId(GetDefaultImageId(style, Master(), style->InitRarityId),
        SpineManager::Type::Normal, _spineLoadInfo, {this, show});
}

// ---- the one that has begun

void ContributionResultBonus::Bind(SceneFields& fields)
{
    RankingResultCard::Bind(fields);
    fields.Bind(NAMED(_bonusText, _periodText));
}

Routine ContributionResultBonus::Play(int64_t eventId, MstContributionRankEnum rank)
{
    UIUtil::SetDisplay(GetSceneObject(), true);
    // With rank None there is no bonus to announce, and only the period remains.
    UIUtil::SetDisplay(_bonusText, rank != MstContributionRankEnum::None);
    UIUtil::SetText(_bonusText, Message::Get(MstMessageTypeEnum::ContributionBonusActuate, {GetDisplayName(rank)}));
    const auto [start, end] = ContributionEvents::GetContributionEventPeriod(eventId);
    UIUtil::SetText(_periodText, AppTimeUtil::GetYmdHmString(start) + "～" + AppTimeUtil::GetYmdHmString(end));
    co_yield ComeIn(Se_Get_Item);
    co_yield WaitForOk();
}

// ---- all of it

Reply<bool> ContributionResultSequence::StartContributionResult(Callback<void()> onStart, Callback<void()> onFinish)
{
    // An id below 1 ends it here, before the cover, the scene or either callback is touched.
    const int64_t eventId = Hub<ContributionEvents>()->GetNeedInitContribution(TimeUtil::ServerTime());
    if (eventId < 1)
        co_return false;
    const std::string scene = SceneDefine::GetName(SceneDefine::StaticScene::ContributionResult);
    // The cover has to be up before the scene is added, or the player would see it being put
    // together.
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    co_yield SequenceManager::Instance()->LoadAdditiveAsync(scene);
    onStart();
    const bool hasLoginBonus = co_await Instance()->Play(eventId);
    onFinish();
    // Comes after Play, because the honor card still asks for the navigate style while it runs.
    AppPrefs::DeleteContributionEventNavigateStyle();
    co_yield SequenceManager::Instance()->UnloadAsync(scene);
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(true);
    co_return hasLoginBonus;
}

void ContributionResultSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_window, _myRecord, _title, _honor, _bonus, _captureButton));
}

void ContributionResultSequence::OnSingletonAwake()
{
    // The callback reads _share when it is called; at this point Play hasn't filled it yet.
    SnsManager::ShareFrom(_captureButton, this, {this, [this] { return _share; }});
}

Reply<bool> ContributionResultSequence::Play(int64_t eventId)
{
    // Sent before the standing is read, since the rank shown below comes from the player's record
    // for the new event.
    const auto given = co_await Hub<ContributionEvents>()->SendContributionInit(eventId);
    const bool hasLoginBonus =
        std::ranges::any_of(given, [](const auto& item) { return item->Tag == EnumTagType::ContributionLoginBonus; });
    const auto standing = GetContributionData(&Hub()->User(), eventId);
    // Leaves with the cover still up, as the normal ending does, so the caller can unload the
    // scene either way.
    if (!standing)
        co_return hasLoginBonus;
    const int64_t lastId = ContributionEvents::GetPreviousContributionEventId(eventId);
    const MstContributionRankEnum rank = standing->Rank;
    // Prepared behind the cover, so that the title is complete when the window comes in.
    if (lastId > 0)
        co_yield _title->SetupContribution(lastId);
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    _window->PlayIn();
    _share = SnsContents::GetContributionRankWinning(lastId, rank);
    if (lastId > 0)
    {
        co_yield _title->Play();
        co_yield _honor->Play(lastId, rank);
    }
    _myRecord->Play({.RankPoint = Hub<ContributionEvents>()->GetEnableContributionPointSum(lastId),
        .IsContribution = true,
        .IsFirstContribution = lastId < 1,
        .ContributionRank = rank});
    // Returns once the player has confirmed. The bonus and the record then start to leave along
    // with the window, and only the window's exit is waited for.
    co_yield _bonus->Play(eventId, rank);
    _bonus->PlayOut();
    _myRecord->PlayOut();
    co_yield _window->PlayOut();
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    co_return hasLoginBonus;
}

} // namespace App
