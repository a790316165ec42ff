#pragma once
#include "core/QelComponent.hpp"
#include "records/user/chara.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// The coats whose boards can be changed, in a row below the one that is shown.
class AbilityPanelEditCharaList final : public QelComponent
{
public:
    Callback<void(int64_t styleId)> OnTapItem;
    Callback<void(Ref<PlayerStyleData>)> OnPressItem;

    // In the order of these; without them all that the player has, the rarest first.
    void Initialize(int64_t selectedStyleId, List<Ref<PlayerStyleData>> styles);
    void UpdateEndlessGrid();
    void Focus();
    Ref<PlayerStyleData> GetNeighbour(int step) const; // of the one that is shown; none at the end

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_endlessGrid)); }
    void WhenCreated() override;
    void OnUpdateItem(int index, SceneObject* cell);

    Handle<QelUIEndlessGrid> _endlessGrid;
    List<Ref<PlayerStyleData>> _styleList;
    int64_t _selectedStyleId = 0;
    int _currentIndex = -1; // -1: it isn't among them
};

} // namespace App
