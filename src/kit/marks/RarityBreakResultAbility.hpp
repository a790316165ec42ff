/*
 * Declares a row that holds one panel set and hands it to its owner's callback when tapped.
 */
#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "records/master/ability_panel_names.hpp"
#include "ui/AppButton.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// A panel that a coat's new star has opened: kit/RarityBreakAbility.json
class RarityBreakResultAbility final : public QelComponent
{
public:
    using Tapped = Callback<void(Ref<const MstAbilityPanelSetRecord> panelSet)>;

    // Belongs to the owner of the row, who sets it; both buttons end up here through OnTapButton.
    Tapped OnTap;

    void Initialize(const Ref<const MstAbilityPanelSetRecord>& panelSet);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapButton() { OnTap(_panelSet); }

    Handle<Label> _nameText;
    Handle<Image> _panelIcon;
    Handle<SpriteContainer> _panelSprites;
    Handle<AppButton> _infoButton, _button;
    // Kept from Initialize because the tap comes later and carries no panel of its own.
    Ref<const MstAbilityPanelSetRecord> _panelSet;
};

} // namespace App
