#pragma once
#include "box/EventGachaBoxListItem.hpp"
#include "dialogs/DialogContent.hpp"
#include "engine/Reply.hpp"
#include "ui/AppToggle.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// All that is in the lucky box, and in those before and after it: box/BoxDialogContent.json
class EventGachaBoxDialogContent final : public DialogContent
{
public:
    // A weapon that the player wants to look at, and where to go on afterwards.
    struct FocusData
    {
        Ref<const MstEventGachaBoxPatternRecord> PatternRecord;
        Ref<const MstEventGachaLotSetRecord> Prize;
    };

    static Reply<FocusData> Show(Ref<const MstEventGachaRecord> gacha, FocusData focus); // opens on it
    void Initialize(const Ref<const MstEventGachaRecord>& gacha, const Answer<FocusData>& focus);

private:
    static constexpr size_t MaxTabNum = 4;

    void Bind(SceneFields& fields) override;
    void ShowTabs(const BoxPatterns& boxes);
    void ShowPrizes(const Ref<const MstEventGachaBoxPatternRecord>& pattern);
    void OnUpdateItem(int index, SceneObject* cell);

    Handle<QelUIEndlessGrid> _endlessGrid;
    std::vector<Handle<AppButtonTab>> _tabs;
    std::vector<Handle<SceneObject>> _currentBadges; // one a tab: the box that the player has
    Handle<Label> _currentCountText;

    Ref<const MstEventGachaRecord> _eventGachaRecord;
    Ref<EventGachaData> _eventGachaData;
    Ref<const MstEventGachaBoxPatternRecord> _dispPatternRecord;
    std::vector<BoxItem> _boxItemList;
    Answer<FocusData> _focus;
};

} // namespace App
