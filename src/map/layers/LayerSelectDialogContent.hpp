#pragma once
#include "dialogs/Dialog.hpp"
#include "map/layers/LayerSelectItem.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// Every town that the player has reached, and how far they have come there. It only tells which map was chosen.
class LayerSelectDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    void Initialize(const LayerSelectMapIcon::OnTapMapIcon& onTapMapIcon, int64_t currentLayerId);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_endlessGrid)); }
    void OnUpdateItem(int index, SceneObject* cell);

    Handle<QelUIEndlessGrid> _endlessGrid;
    List<Ref<const MstWorldLayerRecord>> _reachedLayerRecordList;
    LayerSelectMapIcon::OnTapMapIcon _onTapMapIcon;
    LayerSelectItem::MapIconData _mapIconData;
};

} // namespace App
