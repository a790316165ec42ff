#pragma once
#include "spirits/SpiritMaterialPanel.hpp"
#include "spirits/SpiritTab.hpp"

namespace App
{

// Base of the tabs where a spirit is chosen first, and then what it eats.
class SpiritFeedTab : public SpiritTab
{
public:
    Routine Open(Ref<SpiritData> spirit) override;
    Routine Close() override;
    void Back() override;

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowChoice() override;

    virtual bool IsFull(const SpiritData* spirit) const = 0; // it can only be looked at
    virtual Routine Feed(std::map<int64_t, int64_t> countsByMaterial) = 0;

    Routine GoToMaterials();
    Routine GoToList();
    // With what the player has now; whoever has had enough gives way to the others.
    Routine GoOn();

    Handle<SpiritMaterialPanel> _materialSelect;

private:
    void ShowPage(bool isFeeding);

    Handle<SceneObject> _nullMaterial, _selectText, _cannotSelect;
    Handle<AppButton> _spiritSelectButton, _executeButton;
    Handle<ClipPlayer> _listAnimation; // "Default" and "Out"
    bool _isFeeding = false;
};

} // namespace App
