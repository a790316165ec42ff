/*
 * Saves a record and loads it back through Savedata and SavedataWithHash, checking after the steps
 * what the flags say and which record Data holds. The files land in the folder that TestFolder
 * gives to each test. The asynchronous tests drive SaveAsync and LoadAsync by hand through a
 * Coroutine, so they decide what happens between two steps.
 */
#include "base/SafeFile.hpp"
#include "engine/Clock.hpp"
#include "engine/Coroutine.hpp"
#include "storage/Savedata.hpp"
#include "tests/Main.hpp"
#include "tests/storage/TestFolder.hpp"

using namespace App;

namespace
{

Ref<DramaSceneEncodeData> SceneWith(const char* text)
{
    const auto scene = MakeRef<DramaSceneEncodeData>();
    scene->Data = Text(text);
    return scene;
}

// IsDone is expected after failures too. "none" stands for a null Data.
template <class Save>
void Expect(const Save& save, bool isError, bool isValid, const char* text)
{
    EXPECT_TRUE(save.IsDone);
    EXPECT_EQ(save.IsError, isError);
    EXPECT_EQ(save.IsValid, isValid);
    EXPECT_EQ(save.Data ? std::string(save.Data->Data) : "none", text);
}

} // namespace

class SavedataTest : public TestFolder
{
};

TEST_F(SavedataTest, KeepsARecordInEitherForm)
{
    for (const auto& [type, file] :
        {std::pair(SerializeType::Json, "/Save.json"), std::pair(SerializeType::MessagePack, "/Save.save")})
    {
        Savedata<DramaSceneEncodeData> save;
        save.Type = type;
        // Without a record there is nothing to write: the save ends with an error and leaves no
        // file for the load below.
        save.Save();
        Expect(save, true, false, "none");
        EXPECT_EQ(save.Load(), nullptr);
        Expect(save, true, false, "none");

        save.Save(SceneWith("潮"));
        EXPECT_TRUE(FileUtil::Exists(FileUtil::GetDocumentsPath() + file));
        Savedata<DramaSceneEncodeData> again;
        again.Type = type;
        // The extension gives way to that of the type, so ".txt" still leads to Save.json or
        // Save.save.
        again.Path = FileUtil::GetDocumentsPath() + "/Save.txt";
        again.Load();
        Expect(again, false, true, "潮");

        // A foreign Validation is no error: the record is loaded all the same, and only IsValid
        // tells of it.
        again.Validation = "another digest";
        again.Load();
        Expect(again, false, false, "潮");

        // A load that fails keeps the record of the load before, so Data alone doesn't show
        // success.
        ASSERT_TRUE(WriteFileSafely(FileUtil::GetDocumentsPath() + file, "what is this"));
        again.Load();
        Expect(again, true, false, "潮");
    }
}

TEST_F(SavedataTest, SeesThatAHashedFileWasEdited)
{
    SavedataWithHash<DramaSceneEncodeData> save;
    save.Type = SerializeType::MessagePack;
    save.Path = Folder() + "/scene";
    save.MessagePackExt = ".bytes";
    save.Save(SceneWith("a tide that never turns"));

    const std::string file = ReadWholeFile(Folder() + "/scene.bytes").value();
    SavedataWithHash<DramaSceneEncodeData> read;
    EXPECT_NE(read.LoadFromMemory(file), nullptr);
    Expect(read, false, true, "a tide that never turns");

    Ref<DataWithHash> pair = Serializer::FromBytes<DataWithHash>(SerializeType::MessagePack,
        Serializer::ReadFile(Folder() + "/scene.bytes", SerializeType::MessagePack).value());
    EXPECT_EQ(pair->Hash.size(), 128u);
    // One bit of the data changes while the old hash is written back beside it, so the two no
    // longer match.
    pair->Data[pair->Data.size() - 3] ^= 1;
    ASSERT_TRUE(Serializer::WriteFile(
        Folder() + "/scene.bytes", SerializeType::MessagePack, Serializer::ToBytes(SerializeType::MessagePack, pair)));
    EXPECT_EQ(save.Load(), nullptr);
    Expect(save, true, false, "a tide that never turns");
}

TEST_F(SavedataTest, WorksBesideTheFrames)
{
    Clock::Start(true);
    Savedata<DramaSceneEncodeData> save;
    Coroutine coroutine;
    const auto finish = [&coroutine]
    {
        while (coroutine.IsRunning())
        {
            Clock::NextFrame();
            coroutine.Update();
        }
    };
    const Ref<DramaSceneEncodeData> scene = SceneWith("before");
    coroutine.Start(save.SaveAsync(scene));
    // This first step must already take the content for the file: the change below shows in Data,
    // which is the same object, but the later load brings "before".
    coroutine.Update();
    scene->Data = Text("changed meanwhile");
    finish();
    Expect(save, false, false, "changed meanwhile");

    coroutine.Start(save.LoadAsync());
    finish();
    Expect(save, false, true, "before");
}

TEST_F(SavedataTest, TheLastOfTwoQuickSavesStays)
{
    Clock::Start(true);
    for (int i = 0; i < 20; ++i)
    {
        // Declared before the coroutines, so it outlives them. The first save has a million
        // characters and is still under way when the short one starts; twenty rounds give a wrong
        // order more chances to show.
        Savedata<DramaSceneEncodeData> save;
        Coroutine first, second;
        first.Start(save.SaveAsync(SceneWith(std::string(1'000'000, 'a').c_str())));
        first.Update();
        second.Start(save.SaveAsync(SceneWith("last")));
        while (second.IsRunning())
            second.Update();
        ASSERT_EQ(save.Load()->Data, "last");
    }
}
