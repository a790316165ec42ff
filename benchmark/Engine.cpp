#include "benchmark/Benchmark.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "data/rules/dungeon/CalcDungeonLottery.hpp"
#include "engine/Component.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "engine/Program.hpp"
#include "engine/Scene.hpp"
#include "engine/sound/Mixer.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/dungeon.hpp"
#include "records/user/dungeon_run.hpp"
#include "server/game/MasterStore.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/Frames.hpp"
#include "tests/Widgets.hpp"

#include <filesystem>
#include <stdexcept>

using namespace Engine;

namespace
{

class Waiter final : public Component
{
public:
    static Routine Wait() { co_yield Seconds{1e9f}; }
};

void MeasureRoutines()
{
    auto* waiter = (new SceneObject("Waiter"))->Add<Waiter>();
    for (int i = 0; i < 10000; ++i)
        waiter->Run(Waiter::Wait());
    FrameLoop::RunFrame();
    Benchmark::Report("a frame of 10,000 waiting routines, against the frame's time",
        Benchmark::Seconds(&FrameLoop::RunFrame) / Benchmark::FrameSeconds, 0.03);
    Scene::Clear();
}

template <class T>
double SecondsToRead(const std::vector<T>& objects)
{
    return Benchmark::Seconds(
        [&]
        {
            size_t shown = 0;
            for (int round = 0; round < 20; ++round)
                for (const T& object : objects)
                    shown += object->IsActive();
            if (shown != objects.size() * 20)
                std::abort();
        });
}

void MeasureHandles()
{
    std::vector<SceneObject*> pointers(100000);
    for (SceneObject*& object : pointers)
        object = new SceneObject("Box");
    const std::vector<Handle<SceneObject>> handles(pointers.begin(), pointers.end());
    Benchmark::Report(
        "100,000 objects read by handle, against pointers", SecondsToRead(handles) / SecondsToRead(pointers), 2);
    Scene::Clear();
}

void MeasureCanvas()
{
    auto* canvas = MakeCanvas();
    std::vector<Label*> labels;
    for (int i = 0; i < 2000; ++i)
    {
        auto* object = new SceneObject("Widget", canvas);
        object->GetRect()->Size = {200, 40};
        if (i % 20)
            object->Add<Image>();
        else
        {
            labels.push_back(object->Add<Label>());
            labels.back()->Text = "ten glyphs";
            labels.back()->Layout();
        }
    }
    FrameLoop::RunFrame();
    int count = 0;
    const double time = Benchmark::Seconds(
        [&]
        {
            labels[0]->Text = "glyphs " + std::to_string(100 + ++count);
            FrameLoop::RunFrame();
            for (const Label* label : labels)
                label->Layout();
        });
    Benchmark::Report("a frame of 2,000 widgets when one text changes, against the frame's time",
        time / Benchmark::FrameSeconds, 0.005);
    Scene::Clear();
}

// What chance decides about a whole dungeon run, treasures and enemies with all that they drop.
void MeasureLottery(const Shared::MasterdataAccessor& master)
{
    Shared::RandUtil dice;
    const auto dungeons = master.Get<Shared::MstDungeonRecord>();
    constexpr int rounds = 100;
    int count = 0;
    const double time = Benchmark::Seconds(
        [&]
        {
            count = 0;
            for (const Shared::MstDungeonRecord& dungeon : dungeons)
                for (int round = 0; dungeon.Id && round < rounds; ++round, ++count)
                    Shared::CalcDungeonLottery::GetDungeonLotteryData(master, dungeon, dice, {}, 0, 0);
        });
    Benchmark::Report(
        "the lottery of a dungeon run, against a frame's time", time / count / Benchmark::FrameSeconds, 0.003);
}

// Music that goes on in 32 voices, each from another place.
void MeasureMixer()
{
    const auto wave = std::make_shared<SoundWave>(SoundWave{std::vector<float>(SoundWave::Rate * 20, 0.01f)});
    Mixer mixer;
    for (size_t i = 0; i < 32; ++i)
    {
        auto reader = std::make_unique<WaveReader>(wave);
        reader->LoopEnd = wave->Frames();
        mixer.Play(std::move(reader), i * 10000)->Fade(0.5f, 1000);
    }
    std::vector<float> second(SoundWave::Rate * 2);
    Benchmark::Report(
        "32 looping sounds that fade, against real time", Benchmark::Seconds([&] { mixer.Mix(second); }), 0.02);
}

void MeasureTables(const std::string& folder)
{
    const Server::MasterStore design(Folders::BuiltIn() + "/tables", folder + "/version");
    Shared::List<Shared::Ref<Shared::PackedMasterTable>> tables;
    for (const auto& hash : design.Hashes("en"))
        tables.push_back(design.Table("en", hash->RecordTypeName));
    const auto finish = []
    {
        while (App::MasterdataManager::Instance()->IsBusy())
            FrameLoop::RunFrame();
    };
    MeasureLottery(design.Master());
    (new SceneObject("Tables"))->Add<App::MasterdataManager>();
    for (const auto& loader : std::vector(App::MasterdataManager::Instance()->GetLoaders()))
        if (!design.Table("en", loader->Record.Name)) // is never delivered
            App::MasterdataManager::Instance()->RemoveLoader(loader->Record.Name);
    App::MasterdataManager::Instance()->Set(tables);
    App::MasterdataManager::Instance()->SaveCache();
    finish();
    const auto load = [&]
    {
        App::MasterdataManager::Instance()->LoadCache();
        finish();
    };
    Benchmark::Report("every design table from the cache, against a frame's time",
        Benchmark::Seconds(load) / Benchmark::FrameSeconds, 1);
    if (tables.empty() || App::MasterdataManager::Instance()->IsLoadError())
        throw std::runtime_error("the cache was not read");
    Scene::Clear();
}

} // namespace

void Benchmark::MeasureEngine()
{
    const std::string data = std::filesystem::temp_directory_path() / "hovra-benchmark";
    Program::Start({.IsHeadless = true, .DataFolder = data});
    MeasureRoutines();
    MeasureHandles();
    MeasureCanvas();
    MeasureMixer();
    MeasureTables(data);

    for (const char* scene : {"Init", "Title"}) // the first one brings the managers
    {
        Scene::Load(scene);
        RunFrames(10);
    }
    if (Scene::Active()->Name() != "Title")
        throw std::runtime_error("there is no title");
    const auto playMinute = [] { RunFrames(1800); };
    Report("a minute of the title, against real time", Seconds(playMinute) / 60, 0.002);
    Scene::Clear();
    std::filesystem::remove_all(data);
}
