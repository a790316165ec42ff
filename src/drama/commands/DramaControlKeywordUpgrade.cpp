/*
 * Moves a Destiny keyword from one level to the next one named by the command, if the player's
 * level is exactly the one the command starts from. The result and the log entry are written
 * before the skip check, so a skipped upgrade still counts and just its page is left out. In a
 * replay the entry is written even when the level doesn't fit.
 */
#include "data/rules/QueryContext.hpp"
#include "drama/keyword/DramaKeywordUpgrade.hpp"
#include "drama/keyword/KeywordPage.hpp"
#include "drama/player/DramaSystem.hpp"
#include "records/master/keyword.hpp"

namespace App
{

// A word that stands in the book becomes somebody's.
class DramaControlKeywordUpgrade final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, Upgrade(command->KeywordUpgrade, forceSkip));
    }

    Routine Upgrade(Ref<const DramaCommandKeywordUpgrade> upgrade, bool forceSkip)
    {
        const auto drama = DramaSystem::Instance();
        const auto keyword = upgrade ? Master().Get<MstKeywordRecord>().Get(upgrade->KeywordId) : nullptr;
        if (!drama || !keyword || keyword->KeywordType != MstKeywordTypeEnum::Destiny)
            co_return;
        const bool isReplay = drama->IsReplyReadPlayMode();
        if (isReplay) // the word was shown, whether or not it changes
            drama->GetDramaLogger().AddKeywordUpgradeLog(keyword->Id, upgrade->AfterLevel, true);

        const auto manager = DramaManager::Instance();
        const int32_t before = manager->GetKeywordLevel(keyword->Id);
        // Two conditions: the level equals BeforeLevel, and it is no lower than what collecting
        // gives. With BeforeLevel 2, a word at 3 stays as it is, and a word that was merely
        // recognised can't jump past being collected.
        if (before != upgrade->BeforeLevel || before < GetAfterLevel(MstKeywordTypeEnum::Destiny))
            co_return;
        manager->AddKeywordResult(
            {DramaManager::KeywordResultData::ResultType::Upgrade, keyword->Id, before, upgrade->AfterLevel});
        // The replay's entry is already there, so it isn't written again.
        if (!isReplay)
            drama->GetDramaLogger().AddKeywordUpgradeLog(keyword->Id, upgrade->AfterLevel, false);
        if (forceSkip || upgrade->IsSkipAnimation)
            co_return;
        // The talk window goes first, so that it is out of the way when the page opens.
        co_yield KeywordPage::HideTalkWindow();
        if (const auto page = drama->DramaKeywordUpgrade())
            co_yield page->Show(keyword->Id, before, upgrade->AfterLevel);
    }
};

DRAMA_COMMAND(KeywordUpgrade, DramaControlKeywordUpgrade)

} // namespace App
