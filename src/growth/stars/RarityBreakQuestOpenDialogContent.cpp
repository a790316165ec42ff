/*
 * Builds and fills the dialog shown once a rarity quest has been opened. MakeSetting prepares the
 * dialog and passes the quest along for the content; Initialize derives the style and rarity from
 * that quest. The buttons are left to the caller.
 */
#include "growth/stars/RarityBreakQuestOpenDialogContent.hpp"

#include "core/Message.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "engine/SceneFields.hpp"
#include "growth/stars/WorldQuests.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"

namespace App
{

HOVRA_COMPONENT(RarityBreakQuestOpenDialogContent)

Ref<Dialog::Setting> RarityBreakQuestOpenDialogContent::MakeSetting(Ref<const MstQuestRecord> quest)
{
    const auto setting = MakeRef<Dialog::Setting>("", "stars/RarityBreakQuestOpenDialogContent");
    setting->EnableHeader = false;
    setting->InitializeContent<RarityBreakQuestOpenDialogContent>(std::move(quest));
    return setting;
}

void RarityBreakQuestOpenDialogContent::Bind(SceneFields& fields) { fields.Bind(NAMED(_titleText, _questSelectItem)); }

void RarityBreakQuestOpenDialogContent::Initialize(const Ref<const MstQuestRecord>& quest)
{
    const auto& master = Master();
    const auto [styleId, rarityId] = GetQuestTargetStyle(quest, master);
    // Compared with this style's own maximum, not a fixed rarity: a quest for 4 gets the last-star
    // word if the style ends at 4, but not if it ends at 5.
    const bool isLast = rarityId >= GetMaxRarity(master.Get<MstPlayerStyleRecord>().Get(styleId), master);
    UIUtil::SetText(_titleText, Message::Get(MstMessageTypeEnum::MsgUnlock, {GetRarityBreakQuestWord(isLast)}));
    _questSelectItem->Initialize(quest, nullptr, CalcQuest::QuestPlayableCheckResultEnum::Playable, false);
}

} // namespace App
