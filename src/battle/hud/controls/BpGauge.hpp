#pragma once
#include "battle/figures/CharacterActor.hpp"
#include "battle/hud/controls/BpGaugeItem.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// The Beats of whoever of the party acts: how many there are, and which of them the chosen skill would take.
class BpGauge final : public QelComponent
{
public:
    void SetCharacter(CharacterActor* characterActor);
    void PlayAnimation(const char* stateName) const;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void UpdateBp();
    void UpdateItems(int32_t count);

    Handle<SceneObject> _root, _nullBp;
    std::vector<Handle<Label>> _textBps;
    std::vector<Handle<BpGaugeItem>> _items; // as many as fit
    Handle<ClipPlayer> _clipPlayer;
    Handle<CharacterActor> _characterActor;
    int32_t _current = -1, _activeBp = -1; // as they are shown
};

} // namespace App
