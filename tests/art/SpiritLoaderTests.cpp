#include "art/living/SpiritLoader.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/ErrorAnswers.hpp"
#include "tests/Frames.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

class SpiritLoaderTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        Shelf::Start();
        _errors.Begin();
        Put<MstSpiritRecord>(MasterdataAccessor::Instance(), {{.Id = 7, .RarityId = 2, .BlessingId = 7}});
        Put<MstSpiritBlessingRecord>(MasterdataAccessor::Instance(), {{.Id = 7}});
        Shelf::Make = [](const std::string& path) -> std::vector<Asset>
        {
            if (path.ends_with("Spirit001_01"))
                return {};
            if (path.find("Rarity") == std::string::npos)
                return {{path, MakeRef<const Picture>()}}; // of the spirit
            const auto json =
                Json::Parse(R"({"name": "Frame", "SpineSpiritEffect": {"spiritImage": "Frame"}, "Image": {}})", "test");
            return {{path, MakeRef<const Template>(std::make_shared<const Json>(json))}};
        };
    }
    size_t Frames() const { return _canvas->Children().size(); }

    ErrorAnswers _errors;
    SpiritLoader _loader;
};

} // namespace

TEST_F(SpiritLoaderTest, OnlyTheLastOneIsShownInItsOwnFrame)
{
    _loader.Load(7, _canvas, true);
    EXPECT_EQ(_loader.Rarity, 2);
    _loader.Load(SpiritData{.SpiritId = 7, .InitRarityWhenAcquisition = 3, .EvolutionCnt = 2}, _canvas, true);
    EXPECT_EQ(_loader.Rarity, 5);
    EXPECT_FALSE(_loader.IsDone());
    Shelf::Open();
    FrameLoop::RunFrame();
    EXPECT_TRUE(_loader.IsDone());
    EXPECT_EQ(Frames(), 1u);
    _loader.Cancel();
    _loader.Unload();
    FrameLoop::RunFrame();
    EXPECT_EQ(Frames(), 0u);
}

TEST_F(SpiritLoaderTest, NobodyWaitsForAFrameThatIsMissing)
{
    _loader.Load(7, 1, _canvas, true);
    Shelf::Open();
    RunFrames(5);
    EXPECT_TRUE(_loader.IsDone());
    EXPECT_EQ(Frames(), 0u);
}
