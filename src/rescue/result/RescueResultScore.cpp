/*
 * Fills and plays the score panel of a rescue result. Setup has to come first: it starts loading
 * the portrait, fills the rescuee icons and points, and stores what the later steps need.
 * PlayScore then brings the panel in with the commander's voice and any activity, and PlayRanking
 * adds the ranking part with the stored best place. Callers wait for IsReady between Setup and
 * PlayScore, so that the portrait doesn't appear late.
 */
#include "rescue/result/RescueResultScore.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "records/master/rescue.hpp"
#include "sns/SnsManager.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RescueResultScore)

namespace
{

constexpr int64_t CommanderCharaId = 11055;

}

void RescueResultScore::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_rescueesItem, _imgCommander, _textFriendNum, _textBossScore, _textFloorRate, _textBonusRate,
        _textGainPoint, _textTotalPoint, _objBonus, _objRanking, _root, _anim, _resultRanking, _captureButton,
        _activityInfo));
}

void RescueResultScore::WhenCreated()
{
    // Both parts stay hidden until their own step: PlayScore displays _root and PlayRanking
    // displays _objRanking.
    for (const auto& part : {_root, _objRanking})
        UIUtil::SetDisplay(part, false);
    UIUtil::SetDisplay(_activityInfo, false);
    // The event and the place are known only after Setup, so they are read when the callback runs
    // and not here.
    SnsManager::ShareFrom(_captureButton, this,
        {this, [this] { return SnsContents::GetEventRankingNow(MstEventTypeEnum::Rescue, _rescueId, _bestRanking); }});
}

void RescueResultScore::Setup(const RescueResultData& result)
{
    SpriteManager::SetCharaKneeUp(_imgCommander, CommanderCharaId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
    SetupRescueeIcons(result);
    if (result.PointDetail)
        SetupScore(*result.PointDetail);
    _activity = result.ActivityData;
    _rescueId = result.EventId;
    _bestRanking = FieldOf(result.Info, &RescueInfo::BestRanking);
    // Compares numbers only, not ids: three rescued out of three is everybody, two out of three is
    // not. It selects the voice line in PlayScore.
    _isEverybodySafe = result.RescuedUserIds.size() >= result.RescueeUserDisplayDatas.size();
}

void RescueResultScore::SetupRescueeIcons(const RescueResultData& result)
{
    // One layer record serves all rescuees, so their points differ by friendship alone: with a
    // base of 100 and a friend bonus of 50, a friend is worth 150 and anybody else 100.
    const auto layer = GetLayerRecord(Master().Get<MstRescueLayerRecord>(), result.EventId, result.ClearLayerId);
    for (size_t i = 0; i < _rescueesItem.size(); ++i)
    {
        const bool isTaken = i < result.RescueeUserDisplayDatas.size();
        UIUtil::SetDisplay(_rescueesItem[i], isTaken);
        if (!isTaken)
            continue;
        const RescueRequestUserDisplayData& user = *result.RescueeUserDisplayDatas[i];
        _rescueesItem[i]->Setup({.UserId = user.UserId,
            .StyleId = user.StyleId,
            .Point = FieldOf(layer, &MstRescueLayerRecord::BaseRescuePoint)
                + (user.IsFriend ? FieldOf(layer, &MstRescueLayerRecord::FriendRescueBonusPoint) : 0),
            .Index = int32_t(i),
            .IsFriend = user.IsFriend,
            .IsSimple = true,
            .Username = user.UserName});
        _rescueesItem[i]->SetRescueResult(
            std::ranges::find(result.RescuedUserIds, user.UserId) != result.RescuedUserIds.end());
    }
}

void RescueResultScore::SetupScore(const RescuePointDetail& points)
{
    // Both values are factors that include the base of 1, so one of the two is taken off: 1.2 and
    // 1.3 give 1.5. Two factors of 1 give 1, and the bonus part is then hidden.
    const double bonus = points.SpiritBonus + points.StyleBonus - 1;
    UIUtil::SetText(_textFriendNum, Format("×{0}", {points.Friend}));
    UIUtil::SetText(_textBossScore, Format("【{0}】Rank", {NameOf(points.HPBonus)}));
    UIUtil::SetText(_textFloorRate, Format("×{0:F2}", {points.FloorBonus}));
    UIUtil::SetText(_textBonusRate, Format("×{0:F2}", {bonus}));
    UIUtil::SetDisplay(_objBonus, bonus > 1);
    _textGainPoint->Set(points.RescuePointOnce, true);
    // The label first gets the total from before this rescue, then Set gets the new one: with 800
    // gained and a sum of 5000, that is 4200 and then 5000.
    UIUtil::SetText(_textTotalPoint->Get<Label>(), std::to_string(points.RescuePointSum - points.RescuePointOnce));
    _textTotalPoint->Set(points.RescuePointSum, true);
}

Routine RescueResultScore::PlayScore()
{
    UIUtil::SetDisplay(_root, true);
    UIUtil::Restart(_anim, "In");
    co_yield Seconds(0.5f);
    AudioManager::PlayVoice(CommanderCharaId,
        _isEverybodySafe ? VoiceMap::BundleCharaCue::Rescue_Result_02 : VoiceMap::BundleCharaCue::Rescue_Result_01);
    co_yield Seconds(1.5f);
    if (_activity)
    {
        UIUtil::SetDisplay(_activityInfo, true);
        _activityInfo->Setup({.ActivityData = _activity});
    }
    co_yield UIUtil::WaitForNormalizedTime(_anim, "In");
    co_yield Seconds(0.5f);
}

Routine RescueResultScore::PlayRanking()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_Ranking_In);
    UIUtil::SetDisplay(_objRanking, true);
    co_yield _resultRanking->Play(_bestRanking, {});
}

} // namespace App
