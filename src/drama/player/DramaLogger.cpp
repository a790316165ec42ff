/*
 * Appends what the player has seen to one list, in the order of the calls. Entries are stored as
 * given, except that a choice gets the hero's name put in straight away.
 */
#include "drama/player/DramaLogger.hpp"

#include "core/util/StringDefine.hpp"
#include "drama/player/DramaManager.hpp"

namespace App
{

void DramaLogger::AddTalkLog(
    int64_t charaId, std::optional<std::string> overwriteName, std::string message, std::string voiceCueName)
{
    _logs.emplace_back(TalkLog{charaId, std::move(overwriteName), std::move(message), std::move(voiceCueName)});
}

void DramaLogger::AddChoiceLog(const std::string& message)
{
    // The name is fixed here, so a later renaming leaves older entries as they are. Without a
    // manager it is empty.
    const auto manager = DramaManager::Instance();
    _logs.emplace_back(ChoiceLog{StringDefine::ReplaceHeroName(message, manager ? manager->GetHeroName() : "")});
}

void DramaLogger::AddKeywordCollectLog(int64_t keywordId, int32_t level, bool isVarnel)
{
    // The inner braces fill the KeywordLog base, which aggregate initialisation treats as the
    // first element.
    _logs.emplace_back(KeywordCollectLog{{keywordId, level, isVarnel}});
}

void DramaLogger::AddKeywordUpgradeLog(int64_t keywordId, int32_t level, bool isVarnel)
{
    _logs.emplace_back(KeywordUpgradeLog{{keywordId, level, isVarnel}});
}

void DramaLogger::AddKeywordChoiceLog(int64_t keywordId, int32_t level, std::string message)
{
    _logs.emplace_back(KeywordChoiceLog{keywordId, level, std::move(message)});
}

} // namespace App
