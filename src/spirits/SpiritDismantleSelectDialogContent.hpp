#pragma once
#include "gear/checks/DismantleDialogContent.hpp"
#include "gear/checks/WeaponDismantleFilterItem.hpp"

namespace App
{

// Picks spirits by the rarity that they came with: all that nobody has fed, worn or kept, up to as many as can go at
// once. content/templates/spirits/SpiritDismantleSelectDialogContent.json
class SpiritDismantleSelectDialogContent final : public DismantleDialogContent
{
public:
    static constexpr const char* Source = "spirits/SpiritDismantleSelectDialogContent";
    static constexpr int32_t MaxSelectNum = 100;

    struct Selection
    {
        List<Ref<SpiritData>> Spirits;
        List<int64_t> Rarities;
    };

    void Initialize(const List<Ref<SpiritData>>& spirits, bool isFiltering, const Answer<Selection>& selection);

private:
    void Bind(SceneFields& fields) override;
    void OnTapRarityItem(WeaponDismantleFilterItem* item);
    void UpdateSpiritList();

    Handle<Label> _cautionText;
    Handle<SceneObject> _emptySpiritMessageObj, _emptySpiritFilteringMessageObj;
    std::vector<Handle<WeaponDismantleFilterItem>> _rarityButton; // from the lowest one on
    Handle<Label> _smallNumText, _mediumNumText, _largeNumText, _exLargeNumText; // what they leave

    List<Ref<SpiritData>> _spiritList;
    bool _isFiltering = false;
    Answer<Selection> _selection;
};

} // namespace App
