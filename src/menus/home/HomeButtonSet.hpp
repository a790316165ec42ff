#pragma once
#include "dialogs/Screen.hpp"
#include "menus/home/HomeButton.hpp"
#include "menus/home/HomeWays.hpp"

#include <vector>

namespace App
{

// Buttons that each lead to a scene, or tell why they don't.
class HomeButtonSet : public QelComponent
{
public:
    Callback<void(Way way)> OnTranslateScene; // its owner leaves
    Callback<void()> OnRelogin; // the day has changed; the player was told

    void Initialize();
    void SetButton(bool enable); // all of them
    void ShowNews(bool isShown);
    HomeButton* Find(MstHomeButtonTypeEnum type) const;

protected:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_buttons)); }
    virtual void OnTap(MstHomeButtonTypeEnum type);

private:
    struct Entry
    {
        Handle<HomeButton> Button;
        MstHomeButtonTypeEnum Type{};
        void Bind(SceneFields& fields);
    };

    std::vector<Entry> _buttons;
};

// The story, the map, and what is on for a while.
class MainButtonSet final : public HomeButtonSet
{
};

} // namespace App
