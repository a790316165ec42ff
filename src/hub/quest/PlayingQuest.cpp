#include "hub/quest/PlayingQuest.hpp"

#include "base/SafeFile.hpp"
#include "engine/Platform.hpp"
#include "records/protocol/quest.hpp"
#include "records/user/progress.hpp"
#include "storage/Savedata.hpp"

namespace App
{

namespace
{

std::string GetDungeonSaveDirName() { return FileUtil::GetDocumentsPath() + "/Dx"; }

} // namespace

PlayingQuest::PlayingQuest()
{
    const auto forget = [this]
    {
        ClearExploringSaveFileName();
        DungeonExploring = nullptr;
        QuestMissionCounter = nullptr;
    };
    _onClearWorkData.Add({this, forget});
    _onReplaced.Add({this, [this] { DungeonExploring = nullptr; }}); // a run belongs to the data it began with
}

PlayingQuest::PlayingQuestState PlayingQuest::CheckPlayingQuestDataValid() const
{
    const PlayingQuestData* quest = User().PlayingQuestData;
    const bool isEntered = quest && quest->Enable;
    return {isEntered && quest->AppVersion == AppFacts::Version() && quest->QuestId > 0
            && !quest->ExploringFileName.empty(),
        isEntered};
}

Routine PlayingQuest::SendQuestCancel(int64_t questId, int64_t questElementSubId)
{
    ProtocolQuestResultRequest request;
    request.QuestId = questId;
    request.QuestElementSubId = questElementSubId;
    request.QuestResultType = ProtocolQuestResultRequest::QuestResultTypeEnum::Lose;
    return Send(std::move(request), {});
}

Ref<DungeonSaveData> PlayingQuest::LoadDungeonData() const
{
    if (!IsInnerPath(_playingQuestSaveFileName)) // the server has named it
        return nullptr;
    SavedataWithHash<DungeonSaveData> save;
    save.Path = GetDungeonSaveDirName() + "/" + _playingQuestSaveFileName;
    save.Type = SerializeType::MessagePack;
    return save.Load();
}

void PlayingQuest::DeleteDungeonData() { FileUtil::CleanDirectory(GetDungeonSaveDirName()); }

} // namespace App
