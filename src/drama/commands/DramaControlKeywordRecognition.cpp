/*
 * Goes through the keyword ids of the command and adds a Recognition result at level 1 for those
 * the player doesn't have. Nothing is waited for or displayed, so the skip argument isn't needed.
 */
#include "data/rules/QueryContext.hpp"
#include "drama/player/DramaSystem.hpp"
#include "records/master/keyword.hpp"

#include <algorithm>

namespace App
{

// Words are heard that nobody has yet: they stand in the book as a shrug from now on, and nothing is shown.
class DramaControlKeywordRecognition final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, Hear(command->KeywordRecognition));
    }

    Routine Hear(Ref<const DramaCommandKeywordRecognition> heard)
    {
        if (!heard)
            co_return;
        const auto manager = DramaManager::Instance();
        // Taken once, ahead of the loop; the ids below are compared with what was known when the
        // command began.
        const auto known = manager->GetCurrentKeywords();
        for (const int64_t id : GetSettingKeywordIds(*heard))
        {
            const auto keyword = Master().Get<MstKeywordRecord>().Get(id);
            const auto isIt = [id](const auto& one) { return one->KeywordId == id; };
            // Three things must hold: the record exists, it is of the Destiny type, and no current
            // keyword has its id. Without the last test a word already at a higher level would get
            // a level 1 result.
            if (keyword && keyword->KeywordType == MstKeywordTypeEnum::Destiny && std::ranges::none_of(known, isIt))
                manager->AddKeywordResult({.Type = DramaManager::KeywordResultData::ResultType::Recognition,
                    .KeywordId = id,
                    .CurrentLevel = 1});
        }
    }
};

DRAMA_COMMAND(KeywordRecognition, DramaControlKeywordRecognition)

} // namespace App
