/*
 * Shows the mark that belongs to an actor's spell level, comparing the level with the shown one on
 * each frame and switching marks only when they differ.
 */
#include "battle/productions/spell/SpellLevelInfo.hpp"

#include "battle/figures/PlayerActor.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpellLevelInfo)

void SpellLevelInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_icons));
    fields.BindOptional(NAMED(_particles));
}

void SpellLevelInfo::SetPlayerActor(PlayerActor* playerActor)
{
    _playerActor = playerActor;
    SetLevel(0);
}

void SpellLevelInfo::EachFrame()
{
    if (_playerActor && _playerActor->Status->GetSpellLevel() != _level)
        SetLevel(_playerActor->Status->GetSpellLevel());
}

void SpellLevelInfo::SetLevel(int64_t level)
{
    _level = level;
    // Level 2 shows index 1 alone; level 0 looks for index -1 and so hides all. A list shorter
    // than the level shows nothing.
    for (const auto* marks : {&_icons, &_particles})
        for (size_t i = 0; i < marks->size(); ++i)
            UIUtil::SetDisplay((*marks)[i], int64_t(i) == level - 1);
}

} // namespace App
