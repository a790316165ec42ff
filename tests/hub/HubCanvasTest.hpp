#pragma once
#include "tests/hub/HubTest.hpp"
#include "tests/NoPictures.hpp"
#include "tests/Widgets.hpp"

namespace App
{

// Widgets that show what the hub knows, on an empty canvas.
class HubCanvasTest : public HubTest
{
protected:
    static void SetUpTestSuite() { StartWidgets(); }
    void SetUp() override
    {
        HubTest::SetUp();
        StartWithoutPictures();
        _canvas = MakeCanvas();
    }
    template <class T>
    Handle<T> Make(const std::string& name) // "ui/Tab"
    {
        return Instantiate<T>(Template::Find(name), _canvas);
    }

    SceneObject* _canvas = nullptr;
};

} // namespace App
