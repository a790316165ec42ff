/*
 * Finds panels on the board of a style, follows the links between them, adds up the points for
 * raising one, and words why one is locked. A board is the set of rows that share one Id, and a
 * row in it is found by its layout place or by rarity and panel id. Links hold only a panel id, so
 * both directions are searched within the same board and rarity. GetConditionText chooses by the
 * type of the condition and falls back to the link or the rarity when the type has no text of its
 * own.
 */
#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"

#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/ability/MstAbilityPanelRecordExtensions.hpp"
#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/panel/CalcAbilityPanelCondition.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/user/chara.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Of the panel before it, or of the rarity.
std::string LinkOrRarityText(const MstAbilityPanelSetRecord& panel, int64_t styleId, const QueryContext& context)
{
    // A link takes precedence: once one is set, the rarity is not looked at, even if the linked
    // row cannot be found and the text stays empty.
    if (panel.LinkPanelId >= 1)
    {
        const auto link = GetLinkAbilityPanelSetRecord(&panel, context);
        return link ? context.Message(MstMessageTypeEnum::ConditionLinkPanel,
                          {GetPanelName(GetPanelId(link, context), context), panel.LinkPanelLevel})
                    : "";
    }
    const auto style = GetStyleData(context.User(), styleId);
    // A style the player does not have counts as not reached. Otherwise the rarity it had when
    // acquired decides: 4 meets a panel of rarity 3, while a panel of rarity 5 gives the message
    // with 5.
    const bool isReached = style && style->InitRarityWhenAcquisition >= panel.PlayerRarityId;
    return isReached ? "" : context.Message(MstMessageTypeEnum::ConditionRarity, {panel.PlayerRarityId});
}

} // namespace

// Searches backwards, since the style names its board and the board does not name its style.
int64_t GetStyle(const MstAbilityPanelSetRecord* panel, const MasterdataAccessor& master)
{
    const auto owner = panel
        ? FindBy(master.Get<MstPlayerStyleRecord>(), &MstPlayerStyleRecord::AbilityPanelSetId, panel->Id)
        : nullptr;
    return FieldOf(owner, &MstPlayerStyleRecord::Id);
}

// Id is the number of the board and is repeated on each of its rows, so it does not single out a
// panel.
List<Ref<const MstAbilityPanelSetRecord>> GetAbilityPanelSetRecords(
    const MasterTable<MstAbilityPanelSetRecord>& table, int64_t setId)
{
    return FindAllBy(table, &MstAbilityPanelSetRecord::Id, setId);
}

Ref<const MstAbilityPanelSetRecord> GetAbilityPanelSetRecord(
    const MasterTable<MstAbilityPanelSetRecord>& table, int64_t setId, int64_t layoutId)
{
    return table.Find([&](const auto& panel) { return panel.Id == setId && panel.LayoutId == layoutId; });
}

Ref<const MstAbilityPanelSetRecord> GetAbilityPanelSetRecord(
    const MasterTable<MstAbilityPanelSetRecord>& table, int64_t setId, int64_t rarityId, int64_t panelId)
{
    return table.Find([&](const auto& panel) { return IsSameKey(panel, setId, rarityId, panelId); });
}

Ref<const MstAbilityPanelSetRecord> GetAbilityPanelSetRecord(
    const MasterdataAccessor& master, const AbilityPanelData* panelData)
{
    if (!panelData)
        return nullptr;
    // The player's data knows the style but not the board, so the board is read from the style
    // first. The style must be present in the master data.
    const auto style = GetRequired(master.Get<MstPlayerStyleRecord>(), panelData->StyleId);
    return GetAbilityPanelSetRecord(
        master.Get<MstAbilityPanelSetRecord>(), style->AbilityPanelSetId, panelData->RarityId, panelData->PanelId);
}

Ref<const MstAbilityPanelSetRecord> GetLinkAbilityPanelSetRecord(
    const MstAbilityPanelSetRecord* panel, const MasterdataAccessor& master)
{
    // A LinkPanelId below 1 means that the panel waits for no other.
    if (!panel || panel->LinkPanelId < 1)
        return nullptr;
    return GetAbilityPanelSetRecord(
        master.Get<MstAbilityPanelSetRecord>(), panel->Id, panel->PlayerRarityId, panel->LinkPanelId);
}

Ref<const MstAbilityPanelSetRecord> GetLinkChildAbilityPanelSetRecord(
    const MstAbilityPanelSetRecord* panel, const MasterdataAccessor& master)
{
    // The link is stored on the waiting panel only, so the table is searched for a row that points
    // back to this one.
    return master.Get<MstAbilityPanelSetRecord>().Find(
        [&](const auto& other)
        {
            // A null panel makes the test fail for every row, so the result is none.
            return panel && other.Id == panel->Id && other.PlayerRarityId == panel->PlayerRarityId
                && other.LinkPanelId == panel->PanelId;
        });
}

int64_t GetNeedPoint(
    const MstAbilityPanelSetRecord& panel, const MasterdataAccessor& master, int32_t currentLevel, int32_t growLevel)
{
    // Staying level or going down costs nothing, and this is settled before the curve is needed.
    if (currentLevel >= growLevel)
        return 0;
    const auto curve = AbilityPanelUtil::GetPointRecords(panel, master);
    // An empty curve has to stop here, because the loop falls back on its last row.
    if (curve.empty())
        throw RuleError("the levels of an ability panel have no price");
    int64_t points = 0;
    // Pays for each level after the current one, up to and including the target or MaxLv. From 2
    // to 6 with MaxLv 5 that is levels 3, 4 and 5. If the curve ends at 4, level 5 is charged like
    // the last row, so the order of the curve matters.
    for (int32_t level = currentLevel + 1; level <= std::min(growLevel, panel.MaxLv); ++level)
    {
        const auto* step = FindFirst(curve, [level](const auto& row) { return row.Lv == level; });
        points += step ? step->NeedPoint : curve.back()->NeedPoint;
    }
    return points;
}

bool IsCommon(const MstAbilityPanelSetRecord* panel) { return panel && panel->CommonFlag > 0; }

std::string GetConditionText(const MstAbilityPanelSetRecord& panel, int64_t styleId, const AbilityPanelData& panelData,
    const QueryContext& context)
{
    // Data that belongs to another style is answered first, whatever condition the panel itself
    // has.
    if (styleId != panelData.StyleId)
        return context.Message(MstMessageTypeEnum::ConditionCommonAbility);
    const auto condition = GetCondId(&panel, context);
    if (!condition)
        return "";

    // Fills one value into the text kept for the condition's type. The row is looked up only when
    // this is called, so types that end in the default branch need none.
    const auto with = [&](const FormatArgument& argument)
    {
        const auto type = FindBy(context.Master.Get<MstAbilityPanelConditionTypeParamRecord>(),
            &MstAbilityPanelConditionTypeParamRecord::CondType, condition->CondType);
        return Format(type->Text, {argument});
    };
    switch (condition->CondType)
    {
    case MstAbilityPanelConditionTypeEnum::BondPoint: return with(condition->Bond);
    case MstAbilityPanelConditionTypeEnum::DramaSceneRead:
        return with(GetDramaTitleLabel(GetDramaSceneId(condition, context), context));
    case MstAbilityPanelConditionTypeEnum::CharaLv: return with(condition->Lv);
    case MstAbilityPanelConditionTypeEnum::QuestClear:
    {
        // The quest may be missing from the master data, and then there is no text.
        const auto quest = context.Master.Get<MstQuestRecord>().Get(condition->QuestId);
        return quest ? with(quest->DisplayName) : "";
    }
    default: return LinkOrRarityText(panel, styleId, context);
    }
}

} // namespace App
