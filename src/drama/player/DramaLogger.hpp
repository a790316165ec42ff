#pragma once
#include "core/App.hpp"

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

namespace App
{

// What the player has seen of the story so far; DramaLogWindow lists it.
class DramaLogger
{
public:
    struct TalkLog
    {
        int64_t CharaId = 0; // 0: nobody
        std::optional<std::string> OverwriteName; // in place of that person's
        std::string Message; // as the story has it
        std::string VoiceCueName;
    };
    struct ChoiceLog
    {
        std::string Message; // with the hero's name
    };
    struct KeywordLog
    {
        int64_t KeywordId = 0;
        int32_t Level = 0;
        bool IsVarnel = false; // read again in the book: the word was shown, not gained
    };
    struct KeywordCollectLog : KeywordLog
    {
    };
    struct KeywordUpgradeLog : KeywordLog
    {
    };
    struct KeywordChoiceLog
    {
        int64_t KeywordId = 0;
        int32_t Level = 0;
        std::string Message;
    };
    using LogUnit = std::variant<TalkLog, ChoiceLog, KeywordCollectLog, KeywordUpgradeLog, KeywordChoiceLog>;

    void Initialize() { _logs.clear(); }
    void AddTalkLog(
        int64_t charaId, std::optional<std::string> overwriteName, std::string message, std::string voiceCueName);
    void AddChoiceLog(const std::string& message);
    void AddKeywordCollectLog(int64_t keywordId, int32_t level, bool isVarnel);
    void AddKeywordUpgradeLog(int64_t keywordId, int32_t level, bool isVarnel);
    void AddKeywordChoiceLog(int64_t keywordId, int32_t level, std::string message);
    const std::vector<LogUnit>& GetLog() const { return _logs; }

private:
    std::vector<LogUnit> _logs;
};

} // namespace App
