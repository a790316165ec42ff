/*
 * Lets tests write a small story, play it with the real managers and read what happened as one
 * line of text. Write packs the commands into _file, Start has them loaded through Shelf, and Play
 * runs frames until the story ends. On the way Remark, which replaces the controls of two command
 * kinds, notes names and times in Remarks. Remarks and the table of controls are static and
 * outlive a test, so SetUp clears the first and TearDown puts the second back.
 */
#pragma once
#include "core/SequenceManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/file/DramaSceneAssetUtil.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/talk/DramaTalk.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Template.hpp"
#include "records/master/drama.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/OwnFolder.hpp"
#include "tests/rules/Rows.hpp"

#include <array>
#include <cstdio>

using namespace App;

// What a played story has come to, and when: "a 0.0, b 0.5", in seconds since the first of them. A remark is a
// NoOperation command, or a Camera command where it takes its time beside others.
struct Remarks
{
    static inline std::string Told;
    static inline double First = -1;

    static double Since() { return First < 0 ? 0 : Clock::GameTime() - First; }
    static void Add(const std::string& name)
    {
        // The first remark sets the zero, so it reads 0.0 itself.
        if (First < 0)
            First = Clock::GameTime();
        // Room for a blank, a time up to 9999.9 and the closing zero; snprintf cuts off what is
        // longer.
        std::array<char, 8> seconds;
        std::snprintf(seconds.data(), seconds.size(), " %.1f", Since());
        Told.append(Told.empty() ? "" : ", ").append(name).append(seconds.data());
    }
};

class Remark final : public IDramaControl, public IDramaControlAsync
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, Tell(command));
    }
    void UpdateCommandAsync(Ref<const DramaCommandData> command, IDramaAsyncOperation& operation, bool) override
    {
        // Goes under the Camera flag, the one to name when something has to wait for it.
        operation.AddAsyncOperation(WaitCommandFlags::Camera, command, Tell(command));
    }
    // The Ref comes by value, so the coroutine keeps the command alive while it is paused. A
    // NoOperation command is noted and ends at once; a Camera command is noted by its id and then
    // lasts BlendSec.
    Routine Tell(Ref<const DramaCommandData> command)
    {
        if (command->NoOperation)
            Remarks::Add(command->NoOperation->Comment);
        if (!command->Camera)
            co_return;
        Remarks::Add(std::to_string(command->Camera->CameraId));
        co_yield Seconds{command->Camera->BlendSec};
    }
};

// Plays small stories in their real scene.
class StoryFixture : public CanvasFixture
{
protected:
    using Commands = std::vector<Ref<DramaCommandData>>;

    void SetUp() override
    {
        CanvasFixture::SetUp();
        AppPrefs::AppLog().Reload(_folder + "/Ap000");
        Shelf::Start();
        Shelf::IsOpen = true;
        // Reads _file when something is loaded and not now, so Write has to come before Start.
        // Cutting 10 characters takes off "templates/"; any other path gets the story.
        Shelf::Make = [this](const std::string& path) -> std::vector<Asset>
        {
            if (path.starts_with("templates/"))
                return {Asset("template", Template::Find(path.substr(10)))};
            return {Asset("story", std::make_shared<const std::string>(_file))};
        };
        auto* managers = new SceneObject("StoryManagers");
        managers->Add<SequenceManager>();
        managers->Add<DramaManager>();
        Instantiate(Template::Find("dialogs/NowLoading"));
        Put<MstDramaSceneRecord>(MasterdataAccessor::Instance(), {{.Id = 1, .Path = "1"}});
        for (const auto kind : {DramaCommandType::NoOperation, DramaCommandType::Camera})
            DramaControls::Known()[kind] = []() -> std::unique_ptr<IDramaControl>
            { return std::make_unique<Remark>(); };
        Remarks::Told.clear();
        Remarks::First = -1;
    }

    void TearDown() override
    {
        // _ownControls was copied when the fixture was built, before SetUp put Remark in, so this
        // brings the real controls back for the tests that follow.
        DramaControls::Known() = _ownControls;
        CanvasFixture::TearDown();
    }
    void Restart() // for the next of several cases
    {
        TearDown();
        SetUp();
    }

    template <class Payload>
    static Ref<DramaCommandData> Make(
        DramaCommandType kind, Payload payload, float delay = 0, WaitCommandFlags waits = WaitFlagNone)
    {
        const auto command = MakeRef<DramaCommandData>();
        command->Command = kind;
        command->Header->DelayTime = delay;
        command->Header->WaitCommands = waits;
        *static_cast<Ref<Payload>*>(GetPayloadField(kind)->In(command.get())) = MakeRef<Payload>(std::move(payload));
        return command;
    }
    static Ref<DramaCommandData> Say(const char* name, float delay = 0, WaitCommandFlags waits = WaitFlagNone)
    {
        return Make(DramaCommandType::NoOperation, DramaCommandNoOperation{.Comment = Text(name)}, delay, waits);
    }
    // The number serves as the name: Beside(5, 0.5f) is told as 5 and lasts half a second.
    static Ref<DramaCommandData> Beside(int64_t name, float seconds, float delay = 0)
    {
        return Make(DramaCommandType::Camera,
            DramaCommandCamera{.CameraId = name, .BlendSec = seconds, .IsAsync = true}, delay);
    }
    static Ref<DramaCommandData> Line(bool hidesWindow = false)
    {
        return Make(DramaCommandType::Talk, DramaCommandTalk{.Message = Text("So?"), .HideWindow = hidesWindow});
    }

    void Write(const Commands& commands)
    {
        const auto scene = App::DramaSceneData::Create();
        scene->Setting->Type = DramaSceneSetting::SceneType::Adventure;
        scene->CommandDatas.assign(commands.begin(), commands.end());
        _file = DramaSceneAssetUtil::ToBytes(scene->ToFile());
    }

    void Finish(Routine routine)
    {
        Coroutine flow;
        flow.Start(std::move(routine));
        // While assets are still loading a frame adds 0 to the count, so slow loading doesn't use
        // up the 600.
        for (int frame = 0; frame < 600 && !flow.IsCompleted(); frame += !AssetManager::Instance()->IsLoading())
        {
            FrameLoop::RunFrame();
            flow.Update();
        }
        ASSERT_TRUE(flow.IsCompleted()) << "it waits for ever";
    }
    void Start(DramaSetting setting = {})
    {
        // An id of 0 becomes 1, the scene SetUp puts a record in for.
        setting.DramaId = setting.DramaId ? setting.DramaId : 1;
        Finish(DramaManager::Instance()->StartDrama(MakeRef<DramaSetting>(std::move(setting))));
    }
    // To its end, with taps at these moments.
    std::string Play(const std::vector<float>& taps = {})
    {
        Finish(DramaManager::Instance()->PlayDrama());
        size_t tapped = 0;
        for (int frame = 0; frame < 900 && !DramaManager::Instance()->IsDramaFinished(); ++frame)
        {
            FrameLoop::RunFrame();
            // At most one tap falls in a frame, and taps are taken in the order given, so their
            // times must not go back. They count from the first remark; before it there is no tap.
            if (Remarks::First >= 0 && tapped < taps.size() && Remarks::Since() >= double(taps[tapped]))
            {
                ++tapped;
                DramaSystem::Instance()->DramaTalk()->OnTap();
            }
        }
        // EXPECT and not ASSERT, which can't be used in a method that returns a value.
        EXPECT_TRUE(DramaManager::Instance()->IsDramaFinished()) << "it waits for ever";
        return Remarks::Told;
    }
    std::string Play(const Commands& commands, const std::vector<float>& taps = {})
    {
        Write(commands);
        Start();
        return Play(taps);
    }

    // Hands it to a part of the stage, as if the story had asked for it.
    static void Give(IDramaResourceLoadable<Template>& to, int64_t id, const char* path)
    {
        const auto state = AssetManager::Instance()->Load<Template>({path});
        while (!state->IsDone())
            FrameLoop::RunFrame();
        to.OnLoaded(id, state);
    }

    const OwnFolder _folder;
    std::string _file; // of the story
    const std::map<DramaCommandType, DramaControls::Maker> _ownControls = DramaControls::Known();
};
