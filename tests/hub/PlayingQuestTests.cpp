/*
 * Checks how a run that was broken off is found again: from a hashed save file on the device and
 * from the playing-quest record that the user's data carry. The file's name has to be set on the
 * hub before loading, and what is loaded has to be put into DungeonExploring by hand. The record
 * decides whether going on is offered at all.
 */
#include "base/SafeFile.hpp"
#include "records/user/dungeon_run.hpp"
#include "records/user/progress.hpp"
#include "storage/Savedata.hpp"
#include "tests/hub/HubTest.hpp"

using namespace App;

namespace
{

using PlayingQuestTest = HubTest;

} // namespace

TEST_F(PlayingQuestTest, ARunComesBackFromItsFileOnly)
{
    const auto data = MakeRef<DungeonSaveData>();
    data->ExploringData = MakeRef<DungeonExploringData>();
    data->ExploringData->QuestId = 1000021;
    SavedataWithHash<DungeonSaveData> save;
    save.Path = FileUtil::GetDocumentsPath() + "/Dx/run";
    save.Type = SerializeType::MessagePack;
    save.Save(data);
    ASSERT_FALSE(save.IsError);

    // Returns the quest of the run it finds, or 0 when there is none, so each refusal below reads
    // as 0.
    const auto load = [this](const char* name)
    {
        _hub->SetExploringSaveFileName(name);
        const auto found = _hub->LoadDungeonData();
        return found ? found->ExploringData->QuestId : 0;
    };
    EXPECT_EQ(load("run"), 1000021);
    _hub->DungeonExploring = data->ExploringData;
    _hub->CheckUpdateUserData(MakeRef<UserData>());
    EXPECT_EQ(_hub->DungeonExploring->QuestId, 1000021) << "answers come during a run";
    // Replacing the user's data wholesale resets the run, whereas the update above left it alone.
    _hub->SetDirectUserData(MakeRef<UserData>(_hub->User()), {});
    EXPECT_EQ(_hub->DungeonExploring->QuestId, 0) << "another player's data know nothing of it";
    EXPECT_EQ(load("other"), 0);
    // Followed as a path, this would reach the very file that "run" just loaded.
    EXPECT_EQ(load("../Dx/run"), 0) << "the server's names lead nowhere else";
    EXPECT_EQ(load(""), 0);

    const std::string file = save.Path + ".save";
    std::string bytes = *ReadWholeFile(file);
    // One flipped bit is enough for the hash to turn the file down.
    bytes[bytes.size() / 2] ^= 1;
    ASSERT_TRUE(WriteFileSafely(file, bytes));
    EXPECT_EQ(load("run"), 0);
    // Deletes the file under the name that was set last, which is "run" again.
    DataManager::DeleteDungeonData();
    EXPECT_FALSE(FileUtil::Exists(file));
}

TEST_F(PlayingQuestTest, AQuestIsResumableInTheVersionThatBeganIt)
{
    const std::string version(AppFacts::Version());
    const struct
    {
        bool Enable;
        std::string AppVersion, File;
        bool IsResumable;
    } cases[] = {
        {true, version, "run", true},
        {true, "0.9", "run", false},
        {true, version, "", false},
        {false, version, "run", false},
    };
    for (const auto& [isEnabled, appVersion, file, isResumable] : cases)
    {
        const auto update = MakeRef<UserData>();
        update->PlayingQuestData = MakeRef<PlayingQuestData>();
        update->PlayingQuestData->QuestId = 1000041;
        update->PlayingQuestData->Enable = isEnabled;
        update->PlayingQuestData->AppVersion = appVersion;
        update->PlayingQuestData->ExploringFileName = file;
        _hub->CheckUpdateUserData(update);
        const auto state = _hub->CheckPlayingQuestDataValid();
        EXPECT_EQ(state.IsResumable, isResumable) << appVersion << file;
        // Entered follows Enable alone: an old version or a missing file name rules out resuming,
        // but the run still counts as begun.
        EXPECT_EQ(state.IsEntered, isEnabled);
    }
}
