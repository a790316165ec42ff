/*
 * Hands the acting player's skills to a row of buttons and shows the row during the turn. News of
 * the active character refills the buttons, and news of the turn switches the list on or off.
 * Being enabled makes the buttons reread their skills.
 */
#include "battle/hud/controls/SkillList.hpp"

#include "battle/BattleNews.hpp"
#include "battle/figures/PlayerActor.hpp"

namespace App
{

HOVRA_COMPONENT(SkillList)

void SkillList::Bind(SceneFields& fields)
{
    ClipMark::Bind(fields);
    fields.Bind(NAMED(_skillListItems));
}

void SkillList::WhenCreated()
{
    ClipMark::WhenCreated();
    BattleNews::OnActiveCharacter.Add({this, [this](CharacterActor* active)
        {
            // Other actors are ignored, so the buttons keep the last player's skills.
            if (auto* player = dynamic_cast<PlayerActor*>(active))
                SetPlayerActor(player);
        }});
    BattleNews::OnTurn.Add({this, [this](bool isIn) { isIn ? PlayIn() : PlayOut(); }});
}

void SkillList::WhenEnabled()
{
    for (const auto& item : _skillListItems)
        item->ResetState();
}

void SkillList::SetPlayerActor(PlayerActor* playerActor)
{
    const auto& skills = playerActor->PlayerStatus()->PartyUnitData()->ClientSkillData;
    // Slots count from 1 and items from 0: the first item asks for slot 1.
    for (size_t i = 0; i < _skillListItems.size(); ++i)
        _skillListItems[i]->SetPlayerActor(playerActor, skills.GetSkillRecord(MstPlayerSkillSlotEnum(i + 1)));
    // Aims with the first button's skill from the start, so one tap on it is enough to use it.
    if (!_skillListItems.empty())
        playerActor->SetCurrentSkillRecord(_skillListItems.front()->SkillRecord());
}

void SkillList::PlayOut()
{
    if (IsActive())
        SetActive(false);
    for (const auto& item : _skillListItems)
        item->PlayOut();
}

} // namespace App
