/*
 * Shows the player's level with a gauge towards the next one, and on a tap a balloon with the
 * points still missing. The balloon hangs on the countdown in _time: the tap fills it, EachFrame
 * drains it and sets the display from it, so Close only has to zero it.
 */
#include "menus/side/CommonPlayerRank.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "engine/Clock.hpp"
#include "records/master/player.hpp"

namespace App
{

HOVRA_COMPONENT(CommonPlayerRank)

void CommonPlayerRank::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _rankText, _needExpText, _gauge, _nullNextRank, _tweenAnimation));
    fields.BindOptional(NAMED(_dispTime));
    fields.BindOperations(this, NAMED(&CommonPlayerRank::Close));
}

void CommonPlayerRank::WhenCreated()
{
    UIUtil::AddListener(_button,
        {this, [this]
            {
                _time = _dispTime;
                UIUtil::SetDisplay(_nullNextRank, true);
                UIUtil::Restart(_tweenAnimation, "In");
            }});
}

void CommonPlayerRank::Initialize(int32_t rank, int64_t currentExp, int64_t maxExp)
{
    int32_t highest = 0;
    for (const auto& level : Master().Get<MstUserLevelSettingRecord>())
        highest = std::max(highest, level.Lv);
    UIUtil::SetText(_rankText, std::to_string(rank));
    // The highest level in the master table has no next one and shows dashes; otherwise 1200 of
    // 2000 gives 800.
    UIUtil::SetText(_needExpText, rank == highest ? "---" : std::to_string(maxExp - currentExp));
    UIUtil::SetGaugeValue(_gauge, maxExp > 0 ? float(currentExp) / float(maxExp) : 0);
}

void CommonPlayerRank::EachFrame()
{
    if (_time > 0)
        _time -= Clock::DeltaTime();
    UIUtil::SetDisplay(_nullNextRank, _time > 0);
}

void CommonPlayerRank::WhenDisabled()
{
    Close();
    UIUtil::SetDisplay(_nullNextRank, false);
}

} // namespace App
