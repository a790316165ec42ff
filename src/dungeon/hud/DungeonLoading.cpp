/*
 * Fills the loading screen with the place, the quest's name, the summary and the depth, looking
 * the records up by id in the master data. The names and the depth go into two sets of labels, one
 * for the layout with a summary and one for the layout without. Whether the summary is empty then
 * decides which of the two is displayed, so neither set has to be filled again.
 */
#include "dungeon/hud/DungeonLoading.hpp"

#include "core/Message.hpp"
#include "core/util/StringDefine.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonLoading)

void DungeonLoading::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullText, _layerName, _dungeonName, _dungeonSummary, _nullTextEmpty, _layerNameEmptyText,
        _dungeonNameEmptyText, _depthRoot, _dungeonDepth, _depthEmptyRoot, _dungeonDepthEmptyText));
}

void DungeonLoading::Setup(int64_t layerId, int64_t questId, int64_t dungeonId, float depth)
{
    const MasterdataAccessor& master = Master();
    const auto setBoth = [](Label* label, Label* other, const std::string& text)
    {
        UIUtil::SetText(label, text);
        UIUtil::SetText(other, text);
    };
    // Blanked first, because the quest's name below is written only if questId has a record;
    // without one the name stays empty.
    setBoth(_dungeonName, _dungeonNameEmptyText, "");
    UIUtil::SetText(_dungeonSummary, "");
    if (const auto layer = master.Get<MstWorldLayerRecord>().Get(layerId))
        setBoth(_layerName, _layerNameEmptyText, GetLayerPlaceName(layer));
    if (const auto quest = master.Get<MstQuestRecord>().Get(questId))
        setBoth(_dungeonName, _dungeonNameEmptyText, quest->DisplayName);
    const auto dungeon = master.Get<MstDungeonRecord>().Get(dungeonId);
    // An unknown dungeonId counts as a dungeon without a summary and so leads to the same layout.
    const std::string summary = dungeon ? dungeon->SummaryText : "";
    UIUtil::SetText(_dungeonSummary, StringDefine::ReplaceHeroName(summary, Hub<Belongings>()->GetHeroName()));
    UIUtil::SetDisplay(_nullText, !summary.empty());
    UIUtil::SetDisplay(_nullTextEmpty, summary.empty());
    // A depth of 0 is still displayed; only a negative one hides the depth, in both layouts alike.
    UIUtil::SetDisplay(_depthRoot, depth >= 0);
    UIUtil::SetDisplay(_depthEmptyRoot, depth >= 0);
    setBoth(_dungeonDepth, _dungeonDepthEmptyText, Message::Get(MstMessageTypeEnum::FloorDepthMeter, {depth}));
}

} // namespace App
