#pragma once
#include "assets/AssetManager.hpp"
#include "audio/AudioPlayer.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/sound/Mixer.hpp"
#include "tests/Main.hpp"

#include <cmath>

namespace App
{

// Cue sheets whose name begins with "Tones" are there: cue "Once" lasts 0.1 s at a quarter of full volume, "Round" goes
// on for ever at half of that. They come when somebody lets them.
class TestSheets final : public ILoadSelector
{
public:
    static inline bool AreHeldBack = false;

    Ref<AssetLoader> Select(const QelAssetAddress&) override { return MakeRef<Loader>(); }

private:
    class Loader final : public AssetLoader
    {
        void Load(const QelAssetAddress&) override {}
        void LoadAsync(const QelAssetAddress& address) override
        {
            const bool isThere = address.Path.find("/Tones") != std::string::npos;
            Begin((isThere ? "tests/engine/sound/sheets/Tones" : "nowhere")
                + address.Path.substr(address.Path.rfind('.')));
        }
        void Update() override
        {
            if (!AreHeldBack)
                Complete();
        }
    };
};

class AudioTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        TestSheets::AreHeldBack = false;
        (new SceneObject("Assets"))->Add<AssetManager>()->LoadSelectors = {MakeRef<TestSheets>()};
    }
    void TearDown() override { Scene::Clear(); }

    // Returns the highest sample that was heard.
    float RunFrames(int count)
    {
        float peak = 0;
        for (int frame = 0; frame < count; ++frame)
        {
            FrameLoop::RunFrame();
            EachFrame();
            std::vector<float> heard(size_t(float(SoundWave::Rate) / Clock::FramesPerSecond) * 2);
            Mixer::Instance().Mix(heard);
            for (const float sample : heard)
                peak = std::max(peak, std::abs(sample));
        }
        return peak;
    }
    virtual void EachFrame() {}
};

} // namespace App
