#pragma once
#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "dialogs/TaskComponent.hpp"
#include "ui/BackKey.hpp"

#include <any>

namespace App
{

// Where a screen leads, and what the next one is told: a record that names its scene.
struct Way
{
    Way(SceneDefine::StaticScene scene) : Scene(scene) {}
    template <class Entry>
        requires requires { Entry::Scene; }
    Way(Entry entry) : Scene(Entry::Scene),
                       Told(MakeRef<Entry>(std::move(entry)))
    {
    }

    SceneDefine::StaticScene Scene;
    std::any Told;
};

// Base of a screen and of a window that lies over one: while it is shown, the back key is its own.
class Screen : public TaskComponent
{
public:
    // Behind the loading cover, which whoever arrives takes away. What is told holds for that visit alone:
    //   GoTo(MissionEntry{.ActiveTabType = MissionEntry::TabType::Daily});
    static void GoTo(Way way);
    static Routine OpenOver(Way way); // the scene that is there, which stays
    void GoBack() { OnTapBack(); } // as if the player did

    // A screen that is about to be made over this one, in place of its scene.
    template <class Entry>
    static void TellNext(Ref<Entry> entry)
    {
        SequenceManager::Instance()->SetTemporaryObject(std::move(entry));
    }
    // To the one that has just come, once.
    template <class Entry>
    static Ref<Entry> FindWhatWasTold() // none when nothing was
    {
        return SequenceManager::Instance()->TakeTemporaryObject<Entry>();
    }
    template <class Entry>
    static Entry WhatWasTold() // the record as it begins when nothing was
    {
        const auto told = FindWhatWasTold<Entry>();
        return told ? *told : Entry();
    }

protected:
    virtual void OnTapBack() = 0; // the scene's back button may call it, too
    void WhenEnabled() override { _backKey.Push(this, {this, &Screen::OnBackKey}); }
    void WhenDisabled() override { _backKey.Pop(this); }

private:
    void OnBackKey();

    BackKeyUtil _backKey;
};

} // namespace App
