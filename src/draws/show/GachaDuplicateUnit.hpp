#pragma once
#include "draws/show/GachaProduction.hpp"
#include "engine/ClipPlayer.hpp"
#include "kit/items/ItemView.hpp"

namespace App
{

// What came in place of a second coat.
class GachaDuplicateItem final : public QelComponent
{
public:
    void Initialize(const Ref<ItemModel>& item);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_item, _animation)); }

    Handle<ItemView> _item;
    Handle<ClipPlayer> _animation; // "StarOfFate" and "Default"
};

// Somebody whom the player knows already.
class GachaDuplicateUnit final : public GachaProduction
{
    void Bind(SceneFields& fields) override;
    void Prepare(const GachaOpenData& unit) override;
    void ShowItems(const List<Ref<ItemModel>>& items);

    Handle<SceneObject> _spineParent, _spiritParent;
    std::vector<Handle<GachaDuplicateItem>> _duplicateItems;
};

} // namespace App
