#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/player_style_names.hpp"

namespace App
{

// Who somebody is, as far as they tell: crew/ProfilePage.json
class CharacterProfilePage final : public QelComponent
{
public:
    void Show(const MstPlayerStyleRecord* style); // none: empty

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _name, _origin, _species, _gender, _height, _weight, _hobby, _favorite, _hate, _voice, _greeting,
        _description;
};

} // namespace App
