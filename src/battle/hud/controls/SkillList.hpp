#pragma once
#include "battle/hud/ClipMark.hpp"
#include "battle/hud/controls/SkillListItem.hpp"

namespace App
{

// The skills of whoever of the party acts, a button each.
class SkillList final : public ClipMark
{
public:
    void SetPlayerActor(PlayerActor* playerActor);
    void PlayIn() { SetActive(true); }
    void PlayOut();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override;

    std::vector<Handle<SkillListItem>> _skillListItems; // one a slot, in their order
};

} // namespace App
