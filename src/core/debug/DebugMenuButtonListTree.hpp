#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"

#include <string>
#include <vector>

namespace App
{

// A menu of commands for developers, written as one expression:
//   using Menu = DebugMenuButtonListTree;
//   debugMenu->Open(Menu::Branch("Battle", {
//       Menu::ExecuteOnce("Win", {this, &BattleManager::Win}),
//       Menu::Execute("Draw paths", {this, &BattleManager::DrawPaths})}));
class DebugMenuButtonListTree
{
public:
    using Tree = DebugMenuButtonListTree;

    static Tree Branch(std::string title, std::vector<Tree> list)
    {
        return {std::move(title), std::move(list), {}, false};
    }
    static Tree Execute(std::string title, Callback<void()> func) // every frame while it is open
    {
        return {std::move(title), {}, std::move(func), false};
    }
    static Tree ExecuteOnce(std::string title, Callback<void()> func)
    {
        return {std::move(title), {}, std::move(func), true};
    }

    std::string Title;
    std::vector<Tree> List;
    Callback<void()> Func;
    bool Once = false;
    int Child = -1; // the entry that is open

    void Press(int child)
    {
        Child = child;
        List[size_t(child)].Child = -1;
    }
    void Update() // runs the command that is open
    {
        if (Child < 0)
            return;
        Tree& open = List[size_t(Child)];
        if (open.Once)
            Child = -1;
        open.Func();
        open.Update();
    }
};

} // namespace App
