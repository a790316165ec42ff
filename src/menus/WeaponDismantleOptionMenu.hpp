#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "kit/Rows.hpp"
#include "ui/AppButton.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// Up to which rarity weapons of one town are taken apart as they are found; 0 for none.
class WeaponDismantleOptionItem final : public QelComponent
{
public:
    void Initialize(int64_t layerId, int64_t rarityId);
    void SetDefault();
    bool IsChange() const { return _currentRarityId != _defaultRarityId; }
    int64_t GetLayerId() const { return _layerId; }
    int64_t GetCurrentRarity() const { return _currentRarityId; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void Step(int way); // round the end
    void SetRarity(int64_t rarityId);

    Handle<Label> _layerNameText, _settingText;
    Handle<AppButton> _leftButton, _rightButton;
    Handle<ColorContainer> _rarityColorContainer; // "None", "Rarity01" …

    int64_t _layerId = 0, _currentRarityId = 0;
    int64_t _defaultRarityId = 0; // as the player came
};

// The same for all towns, a row each.
class WeaponDismantleOptionMenu final : public QelComponent
{
public:
    Callback<void()> OnTapDefaultButton; // its owner asks, then calls SetDefault

    void Initialize();
    void SetDefault(); // as the design data has it
    Map<int64_t, int64_t> GetChangeRarityLayerList() const; // what the server has yet to know

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<SceneObject> _root, _emptyText;
    Ref<const Template> _row;
    Handle<AppButton> _defaultButton;
    Rows<WeaponDismantleOptionItem> _rows;
    std::vector<Handle<WeaponDismantleOptionItem>> _itemList;
};

} // namespace App
