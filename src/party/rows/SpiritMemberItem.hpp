/*
 * Holds the spirit of one place and the load of its picture; what is visible follows from these
 * two on each frame. Selection has no flag of its own but is read from the scene object that marks
 * it.
 */
#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "kit/marks/RarityStarList.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// The place of a party's own spirit, which protects everybody in front.
class SpiritMemberItem final : public QelComponent
{
public:
    Callback<void(SpiritMemberItem*)> OnTap, OnPress;

    void Initialize(const Ref<SpiritData>& spirit, bool isEvent); // `isEvent`: it counts more there
    void SetProtectionArrow(bool isDisp); // what it does is shown
    void SetSelect(bool isSet);
    bool IsSelected() const { return _nullSelect->IsActive(); }
    void SetButton(bool isEnabled);
    bool IsEmpty() const { return !_spirit; }
    const Ref<SpiritData>& GetSpiritData() const { return _spirit; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    // Without a LoadState nothing counts as loading, so a press is let through.
    bool IsLoading() const { return _loadInfo.LoadState && !_loadInfo.LoadState->IsDone(); }

    Handle<SceneObject> _nullEmpty, _nullSpirit, _nullSelect, _nullEvent, _nullProtectionEffect;
    Handle<Image> _spiritIcon;
    Handle<AppButton> _button;
    Handle<Label> _lvText;
    Handle<RarityStarList> _rarityStar;
    // Added to Y on selection and taken off again afterwards; it must not change while the place
    // is selected.
    float _selectOffsetY = 15;

    // Null for an empty place. It is set at once, so IsEmpty() can be false while the empty look
    // still shows.
    Ref<SpiritData> _spirit;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
