/*
 * Fills the dialog that lists one character's bond rewards. MakeSetting describes the dialog and
 * hands the id on to Initialize, which fetches the list from Bonds into _items and sets up the
 * grid; the grid then calls OnUpdateItem to fill a cell with an entry. Nothing is claimed here:
 * whoever asked the dialog and got Yes sends the request.
 */
#include "crew/info/CharaInfoBondDialogContent.hpp"

#include "core/Message.hpp"
#include "crew/info/BondReward.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/bond/Bonds.hpp"
#include "records/master/chara.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CharaInfoBondDialogContent)

Ref<Dialog::Setting> CharaInfoBondDialogContent::MakeSetting(int64_t charaId)
{
    const auto setting = MakeRef<Dialog::Setting>(Dialog::Setting("", "crew/CharaInfoBondDialogContent"));
    setting->EnableHeader = false;
    setting->SetYesNo(MstMessageTypeEnum::AllGet, MstMessageTypeEnum::Cancel);
    setting->InitializeContent<CharaInfoBondDialogContent>(charaId);
    return setting;
}

void CharaInfoBondDialogContent::Initialize(int64_t charaId)
{
    const auto chara = Master().Get<MstCharaRecord>().Get(charaId);
    const auto name = IsHero(chara) ? Message::Get(MstMessageTypeEnum::Team) : GetDisplayName(chara);
    UIUtil::SetText(_titleText, chara ? Message::Get(MstMessageTypeEnum::TitleCharaBondReward, {name}) : "");
    UIUtil::SetText(_totalBondPointText, std::to_string(Hub<Bonds>()->GetCharaTotalBondPoint(charaId)));

    _items = Hub<Bonds>()->GetCharaBondRewardList(charaId);
    std::erase_if(_items, [](const auto& item) { return !item.Reward || item.Reward->Id < 1 || item.TotalPoint < 1; });
    // Old listeners go first, so that a second Initialize doesn't fill cells twice.
    _endlessGrid->OnUpdateItem().Clear();
    _endlessGrid->SetMaxItemCount(int(_items.size()), false);
    _endlessGrid->OnUpdateItem().AddListener({this, &CharaInfoBondDialogContent::OnUpdateItem});
    // The grid opens at the first reward not yet received: with IsGet true, true, false it focuses
    // index 2.
    const auto firstOpen = std::ranges::find(_items, false, &Shared::BondReward::IsGet);
    _endlessGrid->Focus(int(firstOpen - _items.begin()));
    if (_parentDialog)
        _parentDialog->SetButtonInteractable(Dialog::ButtonType::Yes,
            std::ranges::any_of(_items, [](const auto& item) { return !item.IsGet && !item.IsLock; }));
}

void CharaInfoBondDialogContent::OnUpdateItem(int index, SceneObject* cell)
{
    const auto reward = cell->Get<BondReward>();
    // An index outside the list leaves the cell as it was.
    if (reward && index >= 0 && index < int(_items.size()))
        reward->Initialize(&_items[size_t(index)]);
}

} // namespace App
