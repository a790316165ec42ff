#pragma once
#include "assets/AssetManager.hpp"
#include "battle/hud/controls/SkillListItem.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/draw/Font.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Layout.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/battle/FightTest.hpp"
#include "ui/AppButton.hpp"

#include <unistd.h>

namespace App
{

// What the player reads and touches, in a fight without figures.
class ControlTest : public FightTest
{
protected:
    static void SetUpTestSuite()
    {
        FightTest::SetUpTestSuite();
        LayoutGroup::Start();
        Font::Instance().Load(Folders::BuiltIn() + "/font/ipaexg.ttf");
    }
    void SetUp() override
    {
        FightTest::SetUp();
        Make<AssetManager>()->LoadSelectors.clear(); // there are no pictures
        AppPrefs::AppLog().Reload(_folder + "/Ap000");
        _canvas = new SceneObject("Canvas");
        _canvas->Add<Canvas>();
        Instantiate(Template::Find("battle/Controls"), _canvas);
        RunFrames(1);
    }
    void TearDown() override
    {
        FightTest::TearDown();
        std::filesystem::remove_all(_folder);
    }

    static void RunFrames(int count)
    {
        while (count-- > 0)
            FrameLoop::RunFrame();
    }
    NormalBattleSystem* WaitForTurn(const Ref<BattleBasicData>& setting = Setting(5, TicketHall, 3))
    {
        auto* system = Begin(setting, false);
        EXPECT_TRUE(RunUntil([&] { return system->IsUserInput() && system->IsCharacterTurnWait(); }));
        RunFrames(10);
        return system;
    }
    SceneObject* Find(const char* name) const { return FindObjectInChildren(_canvas, name); }
    std::string TextOf(const char* name) const { return Find(name)->Get<Label>()->Text; }
    void Tap(const char* button, int frames = 1) const // a finger stays so long
    {
        PointerEvent event;
        const auto skill = Find(button)->Get<SkillListItem>();
        skill->OnPointerDown(event);
        RunFrames(frames);
        skill->OnPointerUp(event);
    }
    void Click(const char* button) const { Find(button)->GetInChildren<AppButton>()->OnClick(); }

    SceneObject* _canvas = nullptr;
    LoadedDice _dice;
    const std::string _folder =
        (std::filesystem::temp_directory_path() / ("controls" + std::to_string(getpid()))).string();
};

} // namespace App
