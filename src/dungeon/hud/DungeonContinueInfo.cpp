/*
 * Shows the number of continues and the gems spent on them, or hides the whole block when there
 * were none.
 */
#include "dungeon/hud/DungeonContinueInfo.hpp"

#include "core/Message.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonContinueInfo)

void DungeonContinueInfo::Setup(const DungeonExploringData* exploring)
{
    const DungeonExploringBattleInfo* battles = exploring ? exploring->BattleInfo.get() : nullptr;
    const int32_t continues = GetTotalContinueNum(battles);
    UIUtil::SetDisplay(_objRoot, continues > 0);
    // The texts keep their old content, hidden along with the root.
    if (continues < 1)
        return;
    UIUtil::SetText(_textContinueNum, Message::Get(MstMessageTypeEnum::DungeonContinueNum, {continues}));
    // Free and paid gems are shown as one sum: 10 and 5 read as 15.
    UIUtil::SetText(_textUseGemNum,
        Message::Get(MstMessageTypeEnum::DungeonContinueUseGemNum,
            {GetTotalUseFreeGemNum(battles) + GetTotalUsePayGemNum(battles)}));
}

} // namespace App
