/*
 * Raises a keyword to the level its type has after collecting, provided that it stands at the
 * level expected before. The level check decides over the result and the page, while the log
 * depends on the play mode too. Result and log come ahead of the skip check, so skipping costs the
 * player just the animation.
 */
#include "data/rules/QueryContext.hpp"
#include "drama/keyword/DramaKeywordCollect.hpp"
#include "drama/keyword/KeywordPage.hpp"
#include "drama/player/DramaSystem.hpp"
#include "records/master/keyword.hpp"

namespace App
{

// A word is written into the book, once.
class DramaControlKeywordCollect final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, Collect(command->KeywordCollect, forceSkip));
    }

    Routine Collect(Ref<const DramaCommandKeywordCollect> collect, bool forceSkip)
    {
        const auto drama = DramaSystem::Instance();
        const auto keyword = collect ? Master().Get<MstKeywordRecord>().Get(collect->KeywordId) : nullptr;
        // -1 marks a missing command or record, so the one test below covers both, along with
        // types whose level is negative.
        const int32_t level = keyword ? GetAfterLevel(keyword->KeywordType) : -1;
        if (!drama || level < 0)
            co_return;
        const bool isReplay = drama->IsReplyReadPlayMode();
        if (isReplay) // the word was shown, whether or not it is new
            drama->GetDramaLogger().AddKeywordCollectLog(keyword->Id, level, true);

        const auto manager = DramaManager::Instance();
        const int32_t before = manager->GetKeywordLevel(keyword->Id);
        // A word at another level was collected already or isn't due, and gets neither a result
        // nor a page.
        if (before != GetBeforeLevel(keyword->KeywordType))
            co_return;
        manager->AddKeywordResult({DramaManager::KeywordResultData::ResultType::Collect, keyword->Id, before, level});
        // A replay wrote its entry above, so this check keeps it from getting two.
        if (!isReplay)
            drama->GetDramaLogger().AddKeywordCollectLog(keyword->Id, level, false);
        if (forceSkip || collect->IsSkipAnimation)
            co_return;
        co_yield KeywordPage::HideTalkWindow();
        if (const auto page = drama->DramaKeywordCollect())
            co_yield page->StartUiControl(keyword, level);
    }
};

DRAMA_COMMAND(KeywordCollect, DramaControlKeywordCollect)

} // namespace App
