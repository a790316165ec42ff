/*
 * Fills the sheet with a rank's icon and that rank's rewards, then hands back the routine of the
 * sheet. Play is no coroutine itself, so the filling is done at the call and not when the routine
 * first runs.
 */
#include "escape/EscapeResultGrade.hpp"

#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/escape.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EscapeResultGrade)

void EscapeResultGrade::Bind(SceneFields& fields)
{
    EventResultSheet::Bind(fields);
    fields.Bind(NAMED(_rankIcon, _itemModelIcons));
}

Routine EscapeResultGrade::Play(int64_t eventId, int64_t dungeonId, MstEscapeClearRankTypeEnum rank)
{
    _rankIcon->Initialize(rank, true);
    const MasterdataAccessor& master = Master();
    size_t shown = 0;
    // A reward without an item, an id or a count takes no slot, so the icons fill without gaps,
    // and rewards beyond the last icon are dropped.
    for (const auto& reward : GetRankRewardList(master.Get<MstEscapeRecord>().Get(eventId), master, dungeonId, rank))
        if (const auto item = CreateItemModel(reward);
            item && item->ItemId > 0 && item->ItemCount > 0 && shown < _itemModelIcons.size())
        {
            UIUtil::SetDisplay(_itemModelIcons[shown], true);
            _itemModelIcons[shown++]->Initialize(item);
        }
    for (; shown < _itemModelIcons.size(); ++shown)
        UIUtil::SetDisplay(_itemModelIcons[shown], false);
    return PlayUntilOk();
}

} // namespace App
