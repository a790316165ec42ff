#include "benchmark/Benchmark.hpp"
#include "benchmark/Game.hpp"
#include "camp/CampManager.hpp"
#include "engine/draw/Window.hpp"
#include "engine/Program.hpp"
#include "engine/SceneObject.hpp"
#include "hub/DataManager.hpp"

#include <stdexcept>

using namespace App;

// Everybody has come to the ledge after the Alder Stair, and sits there.
void Benchmark::MeasureCamp()
{
    constexpr int64_t AlderStair = 1000021, Styles[] = {1101000, 1101100, 1101200, 1101300, 1101500, 1101400, 1101600};
    if (!Window::Open({"Hovra", 1440, 720, true}))
        return;
    const double empty = SecondsToDraw(), picture = SecondsForAPicture();
    {
        const Game game;
        (new SceneObject("Camp"))->Add<CampManager>();
        const auto camp = MakeRef<CampData>(CampData{.State = MstCampControlTypeEnum::Approval,
            .QuestId = AlderStair,
            .WorldLayerId = 1000,
            .DungeonId = AlderStair,
            .CookingId = 1});
        for (const int64_t styleId : Styles)
            camp->Charas.push_back(MakeRef<CampCharaData>(
                CampCharaData{.Position = MstPartyUnitPositionEnum(camp->Charas.size()), .StyleId = styleId}));
        Game::Finish(CampManager::Instance()->StartCamp(MakeRef<CampSetting>(CampSetting{.Camp = camp}), {}));
        Game::Finish(CampManager::Instance()->PlayCamp());
        RunFrames(150); // until the player may do something
        if (CampManager::Instance()->IsCampFinished())
            throw std::runtime_error("nobody came to the camp");
        Report("the camp with everybody round the fire, against a picture that fills the screen",
            (SecondsToDraw() - empty) / picture, 4);
    }
    Program::StopDrawing();
}
