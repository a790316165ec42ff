/*
 * Takes the card of one character through its stages, each started by its own call: hidden after
 * Initialize, then the entrance, the points of battles or of stories, and a closing clip. The
 * Start methods hand the timing to routines by way of Do. All stages play on the same _animAll, so
 * one has to end before the next begins.
 */
#include "results/ResultWorldLayerBondUpCharaListItem.hpp"

#include "audio/AudioManager.hpp"
#include "engine/ComponentClass.hpp"
#include "kit/marks/BondTeamGauge.hpp"

#include <array>

namespace App
{

HOVRA_COMPONENT(ResultWorldLayerBondUpCharaListItem)

void ResultWorldLayerBondUpCharaListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_objRoot, _objPoint, _objPointMax, _objEffBondUp, _battleUpType, _storyUpType, _textPoint,
        _animAll, _charaImage));
}

void ResultWorldLayerBondUpCharaListItem::Initialize(const Setting& setting)
{
    _setting = setting;
    // _loadInfo keeps track of this load, and IsLoadFinished asks it whether the picture has
    // arrived.
    SpriteManager::SetStyleStrip(_charaImage, setting.StyleId, _loadInfo);
    for (SceneObject* part : {_objRoot, _objPoint, _objPointMax, _battleUpType, _storyUpType})
        UIUtil::SetDisplay(part, false);
    for (const auto& light : _objEffBondUp)
        UIUtil::SetDisplay(light, false);
}

void ResultWorldLayerBondUpCharaListItem::StartAnimIn(float delay)
{
    Do({this, [this, delay] { return UpdateIn(delay); }});
}

Routine ResultWorldLayerBondUpCharaListItem::UpdateIn(float delay)
{
    co_yield Seconds{delay};
    UIUtil::SetDisplay(_objRoot, true);
    co_yield UIUtil::WaitForPlayAnimation(_animAll, _setting.Mode == DispMode::Left ? "InL" : "Default");
    co_yield Seconds{0.25f};
}

// Common to both kinds of gain; its true is what the two callers pass on once their own conditions
// hold.
bool ResultWorldLayerBondUpCharaListItem::StartGet(int64_t points, bool isBattle)
{
    UIUtil::SetDisplay(_objPointMax, _setting.IsMax);
    UIUtil::SetDisplay(_objPoint, !_setting.IsMax);
    // Chosen by the total and not by the points of this stage, so battle and story light the same
    // effect and none has to be put out in between.
    UIUtil::SetDisplay(_objEffBondUp.at(size_t(GetBondEffect(_setting.TotalAddBond))), true);
    UIUtil::SetDisplay(_battleUpType, isBattle);
    UIUtil::SetDisplay(_storyUpType, !isBattle);
    UIUtil::SetText(_textPoint, "+" + std::to_string(points));
    Do({this, [this, isBattle]
        { return isBattle ? UpdateBondGet("BattleGet", "BattleLoop") : UpdateBondGet("StoryGet", "StoryLoop"); }});
    return true;
}

bool ResultWorldLayerBondUpCharaListItem::StartAnimBondGetBattle()
{
    const bool hasPoints = _setting.BattleBondup && _setting.BattleAddBond > 0;
    // A full bond passes even with no points, and _objPointMax then takes the place of the number.
    return (_setting.IsMax || hasPoints) && StartGet(_setting.BattleAddBond, true);
}

bool ResultWorldLayerBondUpCharaListItem::StartAnimBondGetStory()
{
    // With a total of 30 and 20 of it from battles, the battle stage shows +20 and this one +10.
    const int64_t points = _setting.TotalAddBond - _setting.BattleAddBond;
    return points > 0 && _setting.StoryBondup && StartGet(points, false);
}

// Both names are taken by value, as the routine goes on after StartGet has returned.
Routine ResultWorldLayerBondUpCharaListItem::UpdateBondGet(std::string clip, std::string loop)
{
    using enum SeMap::BundleCue;
    // Indexed by GetBondEffect like _objEffBondUp, so both must keep the same order.
    constexpr std::array Sounds{Se_PartyBonds_Get_01, Se_PartyBonds_Get_02, Se_PartyBonds_Get_03};
    UIUtil::Restart(_animAll, clip);
    co_yield Seconds{0.2f};
    // Told 0.2 seconds into the clip, not at its end, so whoever listens moves along with the
    // points.
    _setting.OnAnimationEventAction();
    AudioManager::PlaySe(Sounds[size_t(GetBondEffect(_setting.TotalAddBond))]);
    co_yield UIUtil::WaitForNormalizedTime(_animAll, clip);
    UIUtil::Restart(_animAll, loop);
}

void ResultWorldLayerBondUpCharaListItem::StartAnimBondUp()
{
    if (_setting.TotalAddBond > 0 && (_setting.BattleBondup || _setting.StoryBondup))
        Do({this, [this] { return UIUtil::WaitForPlayAnimation(_animAll, "BattleUp"); }});
}

} // namespace App
