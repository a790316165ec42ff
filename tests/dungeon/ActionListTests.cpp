/*
 * Touches the parts of a real action list by name and compares what its callback reports, and
 * which auto mode is stored, with what is expected. MakeList connects the callback to the shared
 * text _told, which Press empties before each touch. The stored preferences outlive a list, so
 * SetUp puts them back and the second test can carry them from one list to the next.
 */
#include "dungeon/hud/DungeonActionList.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Template.hpp"
#include "hub/DataManager.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"

using namespace App;

namespace
{

class ActionListTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        auto* hub = new SceneObject("Hub");
        hub->Add<MasterdataManager>();
        hub->Add<DataManager>()->SetDirectUserData(MakeRef<UserData>(), {});
        AppPrefs::SetDungeonAutoMode(DungeonSystemMode::Default, 0);
        AppPrefs::SetDungeonHoldDashMode(DungeonSystemMode::Default, false);
    }

    // Each report becomes a word, a sign and a space, as in "dash+ "; auto switched on also says
    // where to, as in "auto+exit ". The names are indexed by the icon's value, so they must keep
    // the order of ActionIcon.
    void MakeList(DungeonDefine::SystemMode mode = DungeonDefine::SystemMode::Default)
    {
        _list = Make<DungeonActionList>("dungeon/ActionList");
        const auto note = [this](ActionIcon icon, bool isOn, AutoMoveType type)
        {
            constexpr const char* names[]{"attack", "dash", "auto", "cover", "hold"};
            _told += std::string(names[int(icon)]) + (isOn ? "+" : "-");
            _told += icon == ActionIcon::Auto && isOn ? (type == AutoMoveType::Exit ? "exit " : "search ") : " ";
        };
        _list->Setup(mode, {this, note});
        _list->SetButtonEnable(true);
    }

    template <class T>
    T* Find(const std::string& name)
    {
        for (const auto& found : _canvas->GetAllInChildren<T>(true))
            if (found->GetSceneObject()->Name == name)
                return found;
        return nullptr;
    }

    // What one touch has reported.
    std::string Press(const std::string& name)
    {
        // Looks for a button first, then for a toggle. What is neither goes to the sub button,
        // where any name but "Exit" counts as a touch on search.
        _told.clear();
        if (auto* button = Find<DungeonActionButtonIcon>(name))
            button->OnPointerDown();
        else if (auto* toggle = Find<DungeonActionToggleIcon>(name))
            toggle->OnPointerDownMain();
        else if (name == "Exit")
            Find<DungeonAutoSubButton>("AutoSubButton")->OnPointerDownExit();
        else
            Find<DungeonAutoSubButton>("AutoSubButton")->OnPointerDownSearch();
        return _told;
    }

    Handle<DungeonActionList> _list;
    std::string _told;
};

TEST_F(ActionListTest, ReportsTouches)
{
    MakeList();
    // The rows build on each other, so their order matters. The mode is 0 for off, 1 for the exit
    // and 2 for search. A touch on "Search" while searching turns to the exit, and a second one
    // changes nothing. With auto off it reports nothing, yet the next "AutoIcon" starts with
    // "auto+exit " and not with "auto+search " as at first.
    const struct
    {
        const char *Touch, *Report;
        int AutoMode; // as it is remembered
    } steps[] = {
        {"AttackIcon", "attack+ ", 0},
        {"AttackIcon", "", 0}, // not before it has cooled down
        {"DashIcon", "dash+ ", 0},
        {"AutoIcon", "auto+search ", 2},
        {"Search", "auto+exit ", 1},
        {"Search", "", 1},
        {"Exit", "auto+search ", 2},
        {"AutoIcon", "auto- ", 0},
        {"Search", "", 0}, // the next time it goes to the exit
        {"AutoIcon", "auto+exit ", 1},
        {"HoldDashIcon", "hold+ ", 1},
        {"DashIcon", "", 1}, // it runs already
        {"HoldDashIcon", "hold- ", 1},
    };
    for (const auto& [touch, report, autoMode] : steps)
    {
        EXPECT_EQ(Press(touch), report) << touch;
        EXPECT_EQ(AppPrefs::GetDungeonAutoMode(DungeonSystemMode::Default), autoMode) << touch;
    }
    // No frame has run since the first attack, which is why the second row was refused; three are
    // enough to cool down.
    RunFrames(3);
    EXPECT_EQ(Press("AttackIcon"), "attack+ ");
    _list->SetButtonEnable(false);
    EXPECT_EQ(Press("AutoIcon") + Press("DashIcon") + Press("HoldDashIcon"), "");
}

// Three lists follow each other: one stores both choices, the one of the prologue must neither
// tell nor erase them, and the last gets them back.
TEST_F(ActionListTest, RemembersWhatStaysOn)
{
    MakeList();
    Press("AutoIcon");
    Press("HoldDashIcon");
    _list->GetSceneObject()->Destroy();
    FrameLoop::RunFrame();

    MakeList(DungeonDefine::SystemMode::Prologue);
    _told.clear();
    _list->LoadAutoMode();
    EXPECT_EQ(_told, "") << "the first lesson remembers nothing";
    _list->GetSceneObject()->Destroy();
    FrameLoop::RunFrame();

    MakeList();
    _told.clear();
    _list->LoadAutoMode();
    // The second load must add nothing: what is already on isn't reported again.
    _list->LoadAutoMode();
    EXPECT_EQ(_told, "auto+search hold+ ");
    EXPECT_TRUE(_list->IsAutoToggleOn() && _list->IsHoldDashToggleOn());
}

} // namespace
