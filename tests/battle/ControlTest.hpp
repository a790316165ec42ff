/*
 * Puts the battle controls on a canvas and presses them as a finger would. SetUp has an order: the
 * fight's own fixture, then pictures off, then preferences read from the test's own folder, and
 * last the controls with one frame to start in. Tests usually begin a fight through WaitForTurn
 * and then reach buttons by the names of their scene objects.
 */
#pragma once
#include "battle/hud/controls/SkillListItem.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/battle/FightTest.hpp"
#include "tests/Frames.hpp"
#include "tests/NoPictures.hpp"
#include "tests/OwnFolder.hpp"
#include "tests/Texts.hpp"
#include "tests/Widgets.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// What the player reads and touches, in a fight without figures.
class ControlTest : public FightTest
{
protected:
    static void SetUpTestSuite()
    {
        FightTest::SetUpTestSuite();
        StartWidgets();
    }
    void SetUp() override
    {
        FightTest::SetUp();
        StartWithoutPictures();
        AppPrefs::AppLog().Reload(_folder + "/Ap000");
        _canvas = MakeCanvas();
        Instantiate(Template::Find("battle/Controls"), _canvas);
        RunFrames(1);
    }

    NormalBattleSystem* WaitForTurn(const Ref<BattleBasicData>& setting = Setting(5, TicketHall, 3))
    {
        auto* system = Begin(setting, false);
        // Both are awaited, since a tap needs open input as well as a character waiting for a
        // command. Ten more frames let the controls catch up.
        EXPECT_TRUE(RunUntil([&] { return system->IsUserInput() && system->IsCharacterTurnWait(); }));
        RunFrames(10);
        return system;
    }
    SceneObject* Find(const char* name) const { return FindObjectInChildren(_canvas, name); }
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
    const OwnFolder _folder;
};

} // namespace App
