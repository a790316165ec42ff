#pragma once
#include "battle/hud/CharacterUi.hpp"
#include "battle/rules/status/AbilityDescriptionData.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// Tells that somebody has got another ability, and goes.
class FlyTextAbility final : public CharacterUi
{
public:
    void Initialize(App::EntityActor* entityActor, const AdditionalAbilityElementData& data);

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override { _life.Update(); }
    Routine Play();

    Handle<ClipPlayer> _clipPlayer;
    Handle<Image> _abilityCategoryIcon;
    Handle<PrefabSet> _prefabSet; // what shines behind it, by category
    Handle<SceneObject> _nullPrefab;
    Handle<Label> _text;
    std::vector<Handle<Image>> _imageEff; // in the category's colour, too
    Handle<ColorContainer> _colors;
    Coroutine _life; // goes on after a scene that has hidden it
};

} // namespace App
