#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "battle/figures/CharacterActor.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Heals whoever acts with one of the flasks that the party has left.
class HealButton final : public QelComponent
{
public:
    void PlayAnimation(const char* stateName) const;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _text, _imageFace, _clipPlayer)); }
    void WhenCreated() override;
    void EachFrame() override;
    bool IsEnable() const;
    void SetTarget(CharacterActor* target);
    void OnTap();

    Handle<AppButton> _button;
    Handle<Label> _text;
    Handle<Image> _imageFace;
    Handle<ClipPlayer> _clipPlayer;
    Ref<PartySupportItemData> _partySupportItemData; // none without any
    Handle<CharacterActor> _target;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
