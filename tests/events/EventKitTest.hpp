#pragma once
#include "assets/AssetManager.hpp"
#include "core/util/StringDefine.hpp"
#include "engine/draw/Font.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Label.hpp"
#include "records/user/profile.hpp"
#include "tests/DesignData.hpp"
#include "tests/hub/HubTest.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// The game's own design data, a player without a server, and a canvas.
class EventKitTest : public HubTest
{
protected:
    void SetUp() override
    {
        HubTest::SetUp();
        LoadDesignData(MasterdataAccessor::Instance());
        Font::Instance().Load(Folders::BuiltIn() + "/font/ipaexg.ttf");
        (new SceneObject("Assets"))->Add<AssetManager>()->LoadSelectors.clear(); // there are no pictures
        _canvas = new SceneObject("Canvas");
        _canvas->Add<Canvas>();
    }
    void Play(UserData user)
    {
        user.Profile = MakeRef<ProfileData>();
        _hub->SetDirectUserData(MakeRef<UserData>(user), {});
    }
    template <class T>
    Handle<T> Make(const std::string& name)
    {
        return Instantiate<T>(Template::Find(name), _canvas);
    }
    // Every text that can be seen below an object, in the order of the tree.
    static std::string Read(const SceneObject* object)
    {
        std::string all;
        if (!object->IsActiveInTree())
            return all;
        if (const auto label = object->Get<Label>())
            all = StringDefine::DeleteSize(label->Text);
        for (const SceneObject* child : object->Children())
            if (const std::string text = Read(child); !text.empty())
                all += (all.empty() ? "" : "|") + text;
        return all;
    }
    template <class T>
    static std::string Read(const Handle<T>& widget)
    {
        return Read(widget->GetSceneObject());
    }
    static std::string ReadRows(const Handle<Component>& list) // of a grid
    {
        FrameLoop::RunFrame();
        std::string all;
        for (const auto& row : list->GetSceneObject()->template GetInChildren<QelUIEndlessGrid>()->GetItemList())
            if (row->IsActiveInTree())
                all += (all.empty() ? "" : " / ") + Read(static_cast<const SceneObject*>(row));
        return all;
    }

    SceneObject* _canvas = nullptr;
};

} // namespace App
