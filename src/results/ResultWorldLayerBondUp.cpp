/*
 * Shows how a quest raised the bonds of its characters and of the whole team in one world layer.
 * StartResult fills the rows and the team gauge with the state before the gain and starts Play,
 * which waits for pictures, brings the characters in, shows the gains, then a reached limit and a
 * step message where they apply, and ends on a tap. The screen button speeds up time during the
 * animations. WaitFinish returns once the tap has been taken.
 */
#include "results/ResultWorldLayerBondUp.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/drama/MstDramaChapterRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "kit/results/CommonFlagBackground.hpp"
#include "records/master/chara.hpp"
#include "records/master/drama.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "results/BondStepMessage.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ResultWorldLayerBondUp)

void ResultWorldLayerBondUp::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvas, _flagBg, _tapScreen, _btnScreen, _teamGauge, _objBondTotal, _objMessage, _objBondLimit,
        _heroImage, _heroNeedWordImage, _messageText, _bondLimitText, _bondUpCharas, _animHero, _animScreen,
        _animBondLimit));
}

void ResultWorldLayerBondUp::WhenCreated()
{
    for (SceneObject* part : {_objBondTotal, _objMessage, _objBondLimit})
        UIUtil::SetDisplay(part, false);
    UIUtil::SetDisplay(_btnScreen, false);
    UIUtil::SetDisplay(_flagBg, false);
    // Doubles the speed of the animations; Play sets it back to 1 once the gains have been shown.
    UIUtil::AddListener(_btnScreen, {this, [] { Clock::SetTimeScale(2); }});
}

void ResultWorldLayerBondUp::WhenDestroyed()
{
    // The time scale outlives this object, so it is reset here too in case the scene goes while
    // still sped up.
    Clock::SetTimeScale(1);
    AudioManager::StopSeAll();
}

// ---- what it shows

std::vector<ResultWorldLayerBondUp::BondUpStyleData> ResultWorldLayerBondUp::GetDispStyleIds(
    const List<int64_t>& usedStyleIds, List<int64_t> bondUpCharaIds, size_t rows)
{
    std::vector<BondUpStyleData> shown;
    if (bondUpCharaIds.empty())
        return shown;
    // Erasing a character as its style is listed tells whether it gained, and leaves in the list
    // only those who gained without playing. A second style of the same character finds nothing
    // left and counts as not gained.
    for (const int64_t style : usedStyleIds)
        shown.push_back({style, std::erase(bondUpCharaIds, CharaOf(style)) > 0});
    // Those who did not play follow in order of their id.
    std::ranges::sort(bondUpCharaIds);
    for (const int64_t chara : bondUpCharaIds)
        shown.push_back(
            {FieldOf(GetStyleRecordByCharaId(Master().Get<MstPlayerStyleRecord>(), chara), &MstPlayerStyleRecord::Id),
                true});
    // Styles without a gain give way first, from the back. With 5 rows, three styles played of
    // which only the first gained, and four more characters who gained, 7 entries become 5 by
    // dropping the third and then the second.
    for (size_t i = shown.size(); i-- > 0 && shown.size() > rows;)
        if (!shown[i].BondUp)
            shown.erase(shown.begin() + ptrdiff_t(i));
    // If too many are left even so, the end of the list is cut.
    shown.resize(std::min(shown.size(), rows));
    return shown;
}

int64_t ResultWorldLayerBondUp::AddedPoints() const
{
    return _setting.BondResult ? CalcBond::GetTotalRealAddPoint(*_setting.BondResult) : 0;
}

void ResultWorldLayerBondUp::StartResult(Setting setting)
{
    _setting = std::move(setting);
    const MasterdataAccessor& master = Master();
    if (_setting.CanvasSortOrder)
        _canvas->Order = *_setting.CanvasSortOrder;
    const auto layer = master.Get<MstWorldLayerRecord>().Get(_setting.WorldLayerId);
    _flagBg->SetTitle(Message::Get(MstMessageTypeEnum::TitleWorldLayerBondUp));
    _flagBg->SetLayerName(FieldOf(layer, &MstWorldLayerRecord::LayerName));
    _flagBg->SetLocateName(FieldOf(layer, &MstWorldLayerRecord::PlaceName));

    // Without a bond result the list of characters is empty, so no rows are shown.
    const auto charas = _setting.BondResult ? CalcBond::GetCharaIds(*_setting.BondResult) : List<int64_t>::Empty();
    const auto styles = GetDispStyleIds(_setting.UsedStyleIds, charas, _bondUpCharas.size());
    for (size_t i = 0; i < _bondUpCharas.size(); ++i)
    {
        UIUtil::SetDisplay(_bondUpCharas[i], i < styles.size());
        if (i < styles.size())
            ShowRow(_bondUpCharas[i], styles[i].StyleId, i);
    }
    const int64_t hero = GetHeroCharaId(master.Get<MstCharaRecord>());
    SpriteManager::SetCharaKneeUp(_heroImage, hero, SpriteManager::CharaKneeUpPart::All, _heroLoadInfo);
    _heroNeedWordImage->InitializeByCharaId({}, hero);

    // The total passed in already includes this gain, so it is taken off again: 120 with 30 added
    // starts the gauge at 90. It never starts below zero.
    _beforeTotalBondPoint = std::max<int64_t>(0, _setting.TotalBondPoint - AddedPoints());
    _isUnlocked = std::ranges::any_of(_setting.UnlockDramaSceneIds,
        [&master](int64_t id)
        {
            return FieldOf(master.Get<MstDramaSceneRecord>().Get(id), &MstDramaSceneRecord::SceneType)
                == MstDramaSceneTypeEnum::Varnel;
        });
    // Built from the total before the gain; UpdateBondPointCountUp later compares its step count
    // with the one after.
    _gauge = Hub<Bonds>()->CreateBondTeamGaugeSetting(
        BondTeamGaugeSetting::PlayMode::CountUp, _setting.WorldLayerId, _beforeTotalBondPoint);
    _teamGauge->Setup(_gauge.Setting);
    Run(Play());
}

void ResultWorldLayerBondUp::ShowRow(ResultWorldLayerBondUpCharaListItem* row, int64_t styleId, size_t index) const
{
    using Row = ResultWorldLayerBondUpCharaListItem;
    const auto& master = Master();
    // Rows are filled only when GetDispStyleIds returned some, which takes a bond result, so it is
    // present here.
    const auto& result = *_setting.BondResult;
    const int64_t chara = CharaOf(styleId), gained = CalcBond::GetRealAddPoint(CalcBond::GetResultUnit(result, chara));
    const bool isBattle = chara && std::ranges::count(_setting.BattleBondupCharaIds, chara) > 0;
    // the bond may have had no room for all of it
    const int64_t byBattle = isBattle ? std::min<int64_t>(gained, CalcBond::GetBattleBondPoint(master)) : 0;
    const auto inLayer = CalcBond::GetResultWorldLayerBondData(result, chara, _setting.WorldLayerId);
    // A row is marked as full only if a battle asked for points, none were added and the bond is
    // at its maximum; a zero gain alone is not enough.
    row->Initialize({.StyleId = styleId,
        .TotalAddBond = gained,
        .BattleAddBond = byBattle,
        .Mode = index < 3 ? Row::DispMode::Left : Row::DispMode::Right,
        .BattleBondup = isBattle,
        .StoryBondup = gained > byBattle,
        .IsMax = isBattle && gained == 0 && inLayer && inLayer->RequestAddMainPoint > 0
            && Hub<Bonds>()->IsBondMax(MstBondTypeEnum::Main, chara, _setting.WorldLayerId),
        .OnAnimationEventAction = {this, [this] { UIUtil::Restart(_animScreen, "Shake02"); }}});
}

bool ResultWorldLayerBondUp::CheckWorldLayerBondLimit() const
{
    // Counts only characters who gained main points now and stand at the limit in this layer. One
    // who was full before and gained nothing does not bring up the message again.
    const int64_t limit = CalcBond::GetMaxMainBondPoint(Master());
    return _setting.BondResult
        && std::ranges::any_of(_setting.BondResult->ResultWorldLayerBonds,
            [&](const auto& gain)
            {
                return gain->RealAddMainPoint > 0 && gain->WorldLayerBondData
                    && gain->WorldLayerBondData->WorldLayerId == _setting.WorldLayerId
                    && gain->WorldLayerBondData->MainPoint >= limit;
            });
}

// ---- its course

Routine ResultWorldLayerBondUp::Play()
{
    // The speed-up button appears only after this, so the wait for pictures runs before the player
    // can change the time scale.
    co_yield WaitForPictures();
    UIUtil::SetDisplay(_btnScreen, true);
    co_yield UIUtil::WaitForPlayAnimation(_animHero, "Default");
    ShowCharas();
    AudioManager::PlaySe(SeMap::BundleCue::Se_Text_In_01);
    UIUtil::SetDisplay(_flagBg, true);
    _flagBg->StartInTitle();
    co_yield _flagBg->WaitForTitle();
    UIUtil::Restart(_animScreen, "Shake01");
    co_yield WaitForIdle();
    // Also entered when no points were added but someone fought, so that a full bond can still be
    // shown on its row.
    if (AddedPoints() > 0 || !_setting.BattleBondupCharaIds.empty())
        co_yield ShowGains();
    // From here on the messages run at normal speed and a press can no longer change it.
    UIUtil::SetDisplay(_btnScreen, false);
    Clock::SetTimeScale(1);
    if (CheckWorldLayerBondLimit())
        co_yield ShowLimit();
    if (_teamGauge->IsPointOverBorder())
        co_yield ShowStepMessage();
    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
    _tapScreen->Dismiss(false);
    _isFinished = true;
}

Routine ResultWorldLayerBondUp::WaitForPictures()
{
    const auto isMissing = [](const auto& row) { return !row->IsLoadFinished(); };
    for (float left = 5; left > 0; left -= Clock::DeltaTime()) // one that never comes is gone without
    {
        // A picture without a load state has nothing to wait for and counts as there.
        const bool isHeroThere = !_heroLoadInfo.LoadState || _heroLoadInfo.LoadState->IsDone();
        if (isHeroThere && std::ranges::none_of(_bondUpCharas, isMissing))
            break;
        co_yield Frame{};
    }
}

Routine ResultWorldLayerBondUp::WaitForIdle()
{
    while (!std::ranges::all_of(_bondUpCharas, [](const auto& row) { return row->IsIdle(); }))
        co_yield Frame{};
}

void ResultWorldLayerBondUp::ShowCharas()
{
    const int half = int(_bondUpCharas.size() / 2);
    // With six rows the delays are 0.10, 0.05, 0, 0, 0.05 and 0.10 seconds, spreading from the
    // middle outwards.
    for (int i = 0; i < int(_bondUpCharas.size()); ++i) // the inner ones first
        if (_bondUpCharas[size_t(i)]->GetSceneObject()->IsActive())
            _bondUpCharas[size_t(i)]->StartAnimIn(float(i < half ? half - 1 - i : i - half) * 0.05f);
}

Routine ResultWorldLayerBondUp::ShowGains()
{
    co_yield Seconds{0.6f};
    for (const auto& row : _bondUpCharas)
        row->StartAnimBondGetBattle();
    co_yield WaitForIdle();
    // Only rows that report a story gain add a pause, so the others leave no gap.
    for (const auto& row : _bondUpCharas)
        if (row->StartAnimBondGetStory())
            co_yield Seconds{0.15f};
    co_yield WaitForIdle();
    // The team had reached the last step before this quest, so the gauge has nothing left to
    // count.
    if (_beforeTotalBondPoint >= Bonds::GetBondStepMaxValue(_setting.WorldLayerId))
        co_return;

    UIUtil::SetDisplay(_objBondTotal, true);
    // A gain of a single point is passed as 0.
    _teamGauge->DisplayAddPoint(AddedPoints() >= 2 ? AddedPoints() : 0);
    co_yield _teamGauge->WaitForPlayAnimIn();
    for (const auto& row : _bondUpCharas)
        row->StartAnimBondUp();
    co_yield Seconds{0.6f};
    AudioManager::PlaySe(SeMap::BundleCue::Se_Light_Reflect01);
    co_yield WaitForIdle();
    co_yield Seconds{1.1f};
    co_yield _teamGauge->WaitForPlayAnimUp(AddedPoints());
    co_yield UpdateBondPointCountUp();
    co_yield Seconds{1.2f};
}

Routine ResultWorldLayerBondUp::UpdateBondPointCountUp()
{
    constexpr float PointSeconds = 0.16f;
    // Moves one point at a time from the added number into the gauge: a gain of 3 shows 2, 1, 0
    // and takes 0.48 seconds.
    for (int64_t left = AddedPoints(); left > 0;)
    {
        _teamGauge->DisplayAddPoint(--left);
        _teamGauge->CountUp(1, PointSeconds);
        co_yield Seconds{PointSeconds};
    }
    const int32_t steps = GetConditionClearNum(
        Master().Get<MstDramaSceneConditionBondStepRecord>(), _gauge.BondStepId, _beforeTotalBondPoint + AddedPoints());
    // No sound unless a new step was reached within the gauge's range. With a maximum of 3, going
    // from 1 to 2 plays the sound alone, and going from 2 to 3 also plays the full gauge.
    if (steps <= _gauge.BondConditionClearNum || steps > _gauge.VarnelNumMax)
        co_return;
    AudioManager::PlaySe(SeMap::BundleCue::Se_PartyBonds_Get_01);
    if (steps < _gauge.VarnelNumMax)
        co_return;
    co_yield Seconds{0.8f};
    _teamGauge->PlayMax();
}

Routine ResultWorldLayerBondUp::ShowLimit()
{
    co_yield Seconds{1.2f};
    // ShowGains may have been left out or have ended early, so the total's object is switched on
    // here too. The gauge makes way for the limit text.
    UIUtil::SetDisplay(_objBondTotal, true);
    UIUtil::SetDisplay(_teamGauge, false);
    UIUtil::SetDisplay(_objBondLimit, true);
    UIUtil::SetText(_bondLimitText, Message::Get(MstMessageTypeEnum::ExistWorldLayerBondLimit));
    UIUtil::Restart(_animBondLimit, "Default");
    co_yield Seconds{2};
    co_yield UIUtil::WaitForPlayAnimation(_animBondLimit, "Out");
    UIUtil::SetDisplay(_objBondLimit, false);
}

Routine ResultWorldLayerBondUp::ShowStepMessage()
{
    const auto message = GetBondStepMessage(
        QueryContext(), _setting.WorldLayerId, _setting.DungeonId, _isUnlocked, _setting.IsQuestResult);
    // With no message for this state, the course goes straight on to the tap.
    if (!message)
        co_return;
    co_yield Seconds{1.5f};
    AudioManager::PlaySe(SeMap::BundleCue::Se_Unlock_VarnelEpisode_Check);
    UIUtil::SetText(_messageText, Message::Get(*message));
    UIUtil::SetDisplay(_objMessage, true);
    co_yield Seconds{2};
}

Routine ResultWorldLayerBondUp::WaitFinish()
{
    while (!_isFinished)
        co_yield Frame{};
}

} // namespace App
