#include "data/user/Clone.hpp"
#include "records/protocol/quest.hpp"
#include "records/user/progress.hpp"
#include "records/user/user_data.hpp"
#include "server/game/GameServer.hpp"

namespace Server
{

namespace
{

// So far quests can only be given up.
void QuestResult(Command& command, const ProtocolQuestResultRequest& request, ProtocolQuestResultResponse& response)
{
    const Ref<PlayingQuestData> play = Clone(command.User().PlayingQuestData);
    const bool isLost = request.QuestResultType == ProtocolQuestResultRequest::QuestResultTypeEnum::Lose;
    if (!isLost || !play || !play->Enable || play->QuestId != request.QuestId)
        return command.Refuse();
    play->Enable = false;
    command.User().PlayingQuestData = play;
    response.UpdateUserData = MakeRef<UserData>();
    response.UpdateUserData->PlayingQuestData = play;
}

} // namespace

void AddQuestCommands(GameServer& game) { game.On(GameServer::Access::Player, QuestResult); }

} // namespace Server
