#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// One of the rarities that are taken apart, weapons' or spirits', with a tick when it is among them.
class WeaponDismantleFilterItem final : public QelComponent
{
public:
    Callback<void(WeaponDismantleFilterItem*)> OnTap; // once the tick has changed

    void InitializeWeapon(int64_t rarityId);
    void InitializeSpirit(int64_t rarityId);
    int64_t GetRarityId() const { return _rarityId; }
    void SetSelect(bool enable);
    bool IsSelected() const; // never while it is hidden

private:
    void Bind(SceneFields& fields) override;
    void Initialize(int64_t rarityId, const Text& name);
    void OnTapItem();

    Handle<Label> _rarityName;
    Handle<SceneObject> _checkMark;
    bool _isSelected = true;
    int64_t _rarityId = 0;
};

} // namespace App
