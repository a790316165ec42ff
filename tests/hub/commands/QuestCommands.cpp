#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

const std::vector<CommandCase> Cases = {
    {"api/Quest/QuestResult", "a quest is given up",
        R"({"Player": {"PlayingQuestData": {"QuestId": 1000021, "ElementSubId": 1, "Enable": true}}})",
        [](DataManager& hub) { return hub.SendQuestCancel(1000021, 1); }, "PlayingQuestData Enable true > false",
        [](DataManager& hub) { return hub.SendQuestCancel(1000021, 1); }},
};

} // namespace

COMMAND_CASES(Quest, Cases)
