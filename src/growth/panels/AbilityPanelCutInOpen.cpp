/*
 * Announces panels that have opened: SetUp makes the items under the list, then WaitForInOut plays
 * the cut-in, waits for a tap and plays it out. SetUp has to come first for the items to be there
 * during the clip. The tap only raises a flag, which the routine looks at once a frame.
 */
#include "growth/panels/AbilityPanelCutInOpen.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/ability/MstAbilityPanelRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

HOVRA_COMPONENT(AbilityPanelOpenItem)
HOVRA_COMPONENT(AbilityPanelCutInOpen)

void AbilityPanelOpenItem::SetUp(const AbilityPanelData* panel)
{
    const auto row = GetAbilityPanelSetRecord(Master(), panel);
    if (!row)
        return;
    UIUtil::SetText(_conditionText, GetConditionText(*row, panel->StyleId, *panel));
    UIUtil::SetText(_panelNameText, Message::Get(MstMessageTypeEnum::MsgUnlock, {GetPanelName(GetPanelId(row))}));
}

void AbilityPanelCutInOpen::WhenCreated()
{
    UIUtil::AddListener(_touchBlock, {this, [this] { _isTouch = true; }});
}

void AbilityPanelCutInOpen::SetUp(const List<Ref<AbilityPanelData>>& panels)
{
    for (size_t i = 0; i < panels.size(); ++i)
    {
        // With six panels the first four get an item, yet all six lose their new mark below.
        if (i < MaxItem)
            Instantiate<AbilityPanelOpenItem>(_openItem, _nullItemList)->SetUp(panels[i]);
        AppPrefs::DeleteNewAbilityPanel(panels[i]->StyleId, panels[i]->RarityId, panels[i]->PanelId, false);
    }
    AppPrefs::Save();
}

Routine AbilityPanelCutInOpen::WaitForInOut()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_Unlock_Ability);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
    // A tap during the first clip has already raised the flag, so the cut-in then leaves as soon
    // as that clip ends.
    while (!_isTouch)
        co_yield Frame();
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
}

} // namespace App
