#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "records/user/wall_defense_names.hpp"

namespace App
{

// Who has hurt a foe the most so far.
class WallDefenseMvpPlayer final : public QelComponent
{
public:
    void Initialize(const WalldefenseHelpDisplayData& data);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_textName, _textDamage, _characterIcon, _friendMark)); }

    Handle<Label> _textName, _textDamage;
    Handle<CharacterIcon> _characterIcon;
    Handle<SceneObject> _friendMark;
};

} // namespace App
