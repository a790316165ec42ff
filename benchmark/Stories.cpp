#include "assets/AssetManager.hpp"
#include "benchmark/Benchmark.hpp"
#include "benchmark/Game.hpp"
#include "drama/file/DramaSceneAssetUtil.hpp"
#include "drama/player/DramaManager.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Program.hpp"

using namespace App;

namespace
{

// A place with five people, weather and a look, and a long line that is being written.
class FullStage
{
public:
    FullStage()
    {
        using Layer = Shared::DramaPosition::LayerType;
        using Slot = Shared::DramaPosition::LayerPositionType;
        using Effect = DramaCommandEffect;

        Add(DramaCommandType::Background, DramaCommandBackground{.BgId = 13});
        int64_t body = 110101;
        for (const auto& [layer, slot] : {std::pair(Layer::Layer1, Slot::L5), {Layer::Layer1, Slot::R5},
                 {Layer::Layer1, Slot::Center}, {Layer::Layer2, Slot::L2}, {Layer::Layer2, Slot::R2}})
            Add(DramaCommandType::Chara,
                DramaCommandChara{.Layer = layer,
                    .Position = slot,
                    .BodyId = std::exchange(body, body + 10),
                    .Control = DramaCommandChara::ControlType::In});
        Add(DramaCommandType::Effect,
            Effect{.Control = Effect::ControlType::Play,
                .Func = Effect::FunctionFlag(int(Effect::FunctionFlag::Post) | int(Effect::FunctionFlag::Environment)),
                .PostId = 1,
                .EnvironmentId = 1,
                .IsAsync = true});
        std::string line;
        for (int i = 0; i < 30; ++i)
            line += "The ferry leaves. ";
        Add(DramaCommandType::Talk, DramaCommandTalk{.CharaId = 11010, .Message = Text(line)});
        _scene->Setting->Type = DramaSceneSetting::SceneType::Adventure;
    }
    std::string File() const { return DramaSceneAssetUtil::ToBytes(_scene->ToFile()); }

private:
    template <class Payload>
    void Add(DramaCommandType kind, Payload payload)
    {
        const auto command = MakeRef<DramaCommandData>();
        command->Command = kind;
        *static_cast<Ref<Payload>*>(GetPayloadField(kind)->In(command.get())) = MakeRef<Payload>(std::move(payload));
        _scene->CommandDatas.push_back(command);
    }

    const Ref<App::DramaSceneData> _scene = App::DramaSceneData::Create();
};

// Every story is that one.
class StoryLoader final : public AssetLoader
{
public:
    struct Selector final : ILoadSelector
    {
        Ref<AssetLoader> Select(const QelAssetAddress& address) override
        {
            return address.Path.ends_with(".bytes") ? MakeRef<StoryLoader>() : nullptr;
        }
    };

    void Load(const QelAssetAddress& address) override { LoadAsync(address); }
    void LoadAsync(const QelAssetAddress& address) override { Begin(address); }
    void Update() override { Finish({Asset("story", std::make_shared<const std::string>(FullStage().File()))}); }
};

} // namespace

void Benchmark::MeasureStories()
{
    if (!Window::Open({"Hovra", 1440, 720, true}))
        return;
    const double empty = SecondsToDraw(), picture = SecondsForAPicture();
    {
        const Game game;
        AssetManager::Instance()->LoadSelectors.push_back(MakeRef<StoryLoader::Selector>());
        Game::Finish(DramaManager::Instance()->StartDrama(MakeRef<DramaSetting>(DramaSetting{.DramaId = 1000001})));
        Game::Finish(DramaManager::Instance()->PlayDrama());
        RunFrames(150); // until everybody stands there and the line has begun
        Report("a full stage of a story, against the frame's time", Seconds(&FrameLoop::RunFrame) / FrameSeconds, 0.01);
        Report("and drawn, against a picture that fills the screen", (SecondsToDraw() - empty) / picture, 12);
    }
    Program::StopDrawing();
}
