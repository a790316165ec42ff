/*
 * Chooses spirits for dismantling by rarity and shows which would go and what they would leave.
 * Initialize restores the rarities used last time, and UpdateSpiritList rebuilds the whole choice
 * then and after each tap on a rarity button. The result is written into an Answer shared with the
 * caller, so it is up to date whenever the player confirms.
 */
#include "spirits/SpiritDismantleSelectDialogContent.hpp"

#include "core/Message.hpp"
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "hub/event/EventWindows.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(SpiritDismantleSelectDialogContent)

namespace
{

constexpr int64_t DefaultSelectedRarity = 1;

// True for a spirit that is unlocked and still has no level, experience, limit break, evolution or
// raised level cap put into it. One investment of any of these kinds keeps it out of the choice.
bool IsUntouched(const SpiritData& spirit)
{
    return !spirit.IsLock && spirit.Lv <= 1 && spirit.DispExp == 0 && spirit.LimitBreakCnt == 0
        && spirit.EvolutionCnt == 0 && spirit.AddMaxLvCount == 0;
}

} // namespace

void SpiritDismantleSelectDialogContent::Bind(SceneFields& fields)
{
    DismantleDialogContent::Bind(fields);
    fields.Bind(NAMED(_cautionText, _emptySpiritMessageObj, _emptySpiritFilteringMessageObj, _rarityButton,
        _smallNumText, _mediumNumText, _largeNumText, _exLargeNumText));
}

void SpiritDismantleSelectDialogContent::Initialize(
    const List<Ref<SpiritData>>& spirits, bool isFiltering, const Answer<Selection>& selection)
{
    _spiritParam = SpiritListItem::DispParam::Rarity; // by which they are chosen
    _spiritList = spirits;
    _isFiltering = isFiltering;
    _selection = selection;
    UIUtil::SetText(_cautionText, Message::Get(MstMessageTypeEnum::SpiritDismantleSelectCaution, {MaxSelectNum}));
    auto rarities = AppPrefs::GetSpiritAutoDismantleRarityList();
    // Buttons stand for rarities 1 up to their number. With three buttons, a stored 2 and 5 become
    // just 2; a stored 5 alone leaves nothing, and the default of 1 steps in.
    std::erase_if(rarities, [this](int64_t rarity) { return rarity > int64_t(_rarityButton.size()); });
    if (rarities.empty())
        rarities.push_back(DefaultSelectedRarity);
    for (size_t i = 0; i < _rarityButton.size(); ++i)
    {
        _rarityButton[i]->InitializeSpirit(int64_t(i) + 1);
        _rarityButton[i]->SetSelect(IsListed(rarities, int64_t(i) + 1));
        _rarityButton[i]->OnTap = {this, &SpiritDismantleSelectDialogContent::OnTapRarityItem};
    }
    UpdateSpiritList();
}

void SpiritDismantleSelectDialogContent::OnTapRarityItem(WeaponDismantleFilterItem* item)
{
    // Switching a rarity on brings the lower ones along: 3 also selects 1 and 2. Switching one off
    // leaves the others alone.
    if (item->IsSelected())
        for (const auto& button : _rarityButton)
            if (button->GetRarityId() < item->GetRarityId())
                button->SetSelect(true);
    UpdateSpiritList();
}

void SpiritDismantleSelectDialogContent::UpdateSpiritList()
{
    // Fetched once here and handed to every IsEquip check in the loop.
    const EventTimeInfoList events = EventWindows::GetEventTimeInfoList(true);
    Selection selection;
    for (const auto& button : _rarityButton)
        if (button->IsSelected())
            selection.Rarities.push_back(button->GetRarityId());
    List<ItemListEntry> items;
    // Spirits are taken in the order of the given list until the limit is reached: of 130 that
    // fit, the first 100 go.
    for (const auto& spirit : _spiritList)
        if (items.size() < MaxSelectNum && IsListed(selection.Rarities, spirit->InitRarityWhenAcquisition)
            && IsUntouched(*spirit) && !IsEquip(spirit, &events))
        {
            selection.Spirits.push_back(spirit);
            items.push_back({.Spirit = spirit});
        }
    // Has to come before the selection is moved into the shared answer, which takes its spirits
    // away.
    ShowSpiritMaterials(selection.Spirits, {_smallNumText, _mediumNumText, _largeNumText, _exLargeNumText});
    // Under a filter, an empty choice shows both messages, since the filter may be what hid the
    // spirits.
    UIUtil::SetDisplay(_emptySpiritMessageObj, items.empty());
    UIUtil::SetDisplay(_emptySpiritFilteringMessageObj, items.empty() && _isFiltering);
    *_selection = std::move(selection);
    ShowItems(std::move(items));
}

} // namespace App
