/*
 * Lets the player choose, town by town, up to which rarity weapons are dismantled. The menu builds
 * a row for each eligible town from the user's data, and the arrows of a row change only the value
 * that row holds. Nothing here writes back: the owner collects the differences through
 * GetChangeRarityLayerList, which measures each row against the value it got in Initialize.
 */
#include "menus/WeaponDismantleOptionMenu.hpp"

#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/weapon.hpp"
#include "records/user/progress.hpp"
#include "records/user/user_data.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WeaponDismantleOptionItem)
HOVRA_COMPONENT(WeaponDismantleOptionMenu)

namespace
{

Ref<const MstWorldLayerRecord> GetLayer(int64_t layerId)
{
    return layerId > 0 ? Master().Get<MstWorldLayerRecord>().Get(layerId) : nullptr;
}

int64_t GetHighestRarity()
{
    // Starting from 0 means that an empty rarity table leaves Step with the single choice of none.
    int64_t highest = 0;
    for (const auto& rarity : Master().Get<MstWeaponRarityRecord>())
        highest = std::max(highest, rarity.Id);
    return highest;
}

} // namespace

void WeaponDismantleOptionItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_layerNameText, _settingText, _leftButton, _rightButton, _rarityColorContainer));
}

void WeaponDismantleOptionItem::WhenCreated()
{
    UIUtil::AddListener(_leftButton, {this, [this] { Step(-1); }});
    UIUtil::AddListener(_rightButton, {this, [this] { Step(1); }});
}

void WeaponDismantleOptionItem::Initialize(int64_t layerId, int64_t rarityId)
{
    _layerId = layerId;
    _defaultRarityId = rarityId;
    UIUtil::SetText(_layerNameText, FieldOf(GetLayer(layerId), &MstWorldLayerRecord::LayerName));
    SetRarity(rarityId);
}

void WeaponDismantleOptionItem::SetDefault()
{
    // This is the rarity from the master data, not _defaultRarityId, so a row that was just reset
    // can still count as changed.
    SetRarity(FieldOf(GetLayer(_layerId), &MstWorldLayerRecord::DefaultAutoDismantleWeaponRarityId));
}

void WeaponDismantleOptionItem::Step(int way)
{
    // Adding count keeps the left side from going negative. With 5 as the highest rarity, count is
    // 6: a step left from 0 gives (0 - 1 + 6) % 6 = 5, and a step right from 5 gives 0.
    const int64_t count = GetHighestRarity() + 1; // with none
    SetRarity((_currentRarityId + way + count) % count);
}

void WeaponDismantleOptionItem::SetRarity(int64_t rarityId)
{
    _currentRarityId = rarityId;
    UIUtil::SetText(_settingText,
        rarityId > 0 ? Message::Get(MstMessageTypeEnum::MsgRarityDismantle, {rarityId})
                     : Message::Get(MstMessageTypeEnum::MsgNoDismantle));
    Colour colour;
    // Rarity 3 looks up "Rarity03". If the container has no such colour, the text keeps the one
    // from the previous choice.
    if (_rarityColorContainer->TryGetColor(rarityId == 0 ? "None" : "Rarity0" + std::to_string(rarityId), colour))
        UIUtil::SetColor(_settingText, colour);
}

// ---- all towns

void WeaponDismantleOptionMenu::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _emptyText, _row, _defaultButton));
}

void WeaponDismantleOptionMenu::WhenCreated()
{
    UIUtil::AddListener(_defaultButton, {this, [this] { OnTapDefaultButton(); }});
}

void WeaponDismantleOptionMenu::Initialize()
{
    List<Ref<WorldLayerData>> towns;
    // Towns without a master record, and those whose TutorialFlag is 1, get no row and so can't
    // appear among the changes either.
    for (const auto& town : QueryContext().User()->WorldLayers)
        if (const auto layer = GetLayer(town->WorldLayerId); layer && layer->TutorialFlag != 1)
            towns.push_back(town);
    // The callback below only appends, so without this a second Initialize would leave the earlier
    // entries in the list.
    _itemList.clear();
    _rows.Show(_row, _root, towns,
        [this](WeaponDismantleOptionItem* row, const Ref<WorldLayerData>& town)
        {
            row->Initialize(town->WorldLayerId, town->AutoDismantleWeaponRarityId);
            _itemList.push_back(row);
        });
    UIUtil::SetDisplay(_defaultButton, !towns.empty());
    UIUtil::SetDisplay(_emptyText, towns.empty());
}

void WeaponDismantleOptionMenu::SetDefault()
{
    for (const auto& item : _itemList)
        item->SetDefault();
}

Map<int64_t, int64_t> WeaponDismantleOptionMenu::GetChangeRarityLayerList() const
{
    // A row that was stepped away and back to its first value drops out again.
    Map<int64_t, int64_t> changes;
    for (const auto& item : _itemList)
        if (item->IsChange())
            changes[item->GetLayerId()] = item->GetCurrentRarity();
    return changes;
}

} // namespace App
