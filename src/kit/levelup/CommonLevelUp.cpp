/*
 * Plays the level-up panels one after another inside a common opening and closing animation. Play
 * sorts the units into two lists, then runs the character panel for each person and the spirit
 * panel for each spirit, waiting for one to end before the next starts. The last panel gets the
 * callback that starts the closing animation.
 */
#include "kit/levelup/CommonLevelUp.hpp"

#include "engine/ComponentClass.hpp"
#include "kit/levelup/CommonLevelUpCharacter.hpp"
#include "kit/levelup/CommonLevelUpSpirit.hpp"
#include "ui/UIUtil.hpp"

#include <vector>

namespace App
{

HOVRA_COMPONENT(CommonLevelUp)

void CommonLevelUp::Bind(SceneFields& fields) { fields.Bind(NAMED(_character, _spirit, _animation)); }

void CommonLevelUp::WhenCreated()
{
    UIUtil::SetDisplay(_animation, false);
    UIUtil::SetDisplay(_character, false);
    UIUtil::SetDisplay(_spirit, false);
}

Routine CommonLevelUp::Play(CommonLevelUpData data)
{
    // Past this check at least one panel will play, so the closing animation is certain to be
    // given to one of them.
    if (!data.IsLevelUpAny())
        co_return;
    std::vector<CommonLevelUpUnitData> people, spirits;
    // The map yields units by position. One whose own level and spirit have both risen goes into
    // both lists and is seen twice.
    for (const auto& [position, unit] : data.UnitDatas)
    {
        if (unit.IsLevelUp())
            people.push_back(unit);
        if (unit.IsSpiritLevelUp())
            spirits.push_back(unit);
    }
    const bool hasProtection = data.ProtectionSpiritData && data.ProtectionSpiritData->IsSpiritLevelUp();
    // Added last, because the loop below knows the party's own spirit by its being the final one.
    if (hasProtection)
        spirits.push_back(*data.ProtectionSpiritData);

    _isPlaying = true;
    UIUtil::SetDisplay(_animation, true);
    UIUtil::Restart(_animation, "Default");
    size_t left = people.size() + spirits.size();
    const Callback<void()> close = {this, [this] { UIUtil::Restart(_animation, "Out"); }}; // together with the last one
    // With two people and one spirit, left goes 3, 2, 1, 0: both people get an empty callback and
    // the spirit gets close.
    for (const auto& unit : people)
        co_yield _character->Play(unit, --left ? Callback<void()>() : close);
    for (const auto& unit : spirits)
    {
        --left;
        co_yield _spirit->Play(unit, !left && hasProtection, left ? Callback<void()>() : close);
    }
    // Already started by close when the last panel began to leave, so here it is only waited for.
    co_yield UIUtil::WaitForNormalizedTime(_animation, "Out");
    UIUtil::SetDisplay(_animation, false); // unseen it would still catch what is meant for the windows after it
    _isPlaying = false;
}

} // namespace App
