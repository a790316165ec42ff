#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "records/user/gear.hpp"
#include "records/user/item_model.hpp"

namespace App
{

// How much the player has of one thing that spirits eat, and would have.
class SpiritMaterialHeaderItem final : public QelComponent
{
public:
    void Initialize(MstItemTypeEnum type, int64_t id);
    void UpdateCurrent();
    void DispWillAdd(int64_t count); // 0: what there is

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_materialImage, _currentNumText, _upNumText)); }

    Handle<Image> _materialImage;
    Handle<Label> _currentNumText, _upNumText;
    MstItemTypeEnum _type{};
    int64_t _id = 0; // 0: none
    int64_t _currentNum = 0;
};

// What the player can spend on spirits: coppers, and one of the two kinds of materials.
class SpiritCustomUpgradeMaterialHeader final : public QelComponent
{
public:
    enum class Mode
    {
        Upgrade,
        AddMaxLv
    };

    void Initialize();
    void SetDisplay(bool gold, bool material, Mode mode);
    void UpdateCurrent();
    void OnChange(const List<Ref<SpiritData>>& spirits); // what letting these go would bring

private:
    using Items = std::vector<Handle<SpiritMaterialHeaderItem>>;

    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_goldRoot, _goldText, _materialHeaderItems, _addMaxLvMaterialHeaderItems));
    }

    Handle<SceneObject> _goldRoot;
    Handle<Label> _goldText;
    Items _materialHeaderItems, _addMaxLvMaterialHeaderItems;
};

} // namespace App
