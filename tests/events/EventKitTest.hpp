#pragma once
#include "core/util/StringDefine.hpp"
#include "engine/ui/Label.hpp"
#include "records/user/profile.hpp"
#include "tests/DesignData.hpp"
#include "tests/hub/HubCanvasTest.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// The game's own design data, and a player without a server.
class EventKitTest : public HubCanvasTest
{
protected:
    void SetUp() override
    {
        HubCanvasTest::SetUp();
        LoadDesignData(MasterdataAccessor::Instance());
    }
    void Play(UserData user)
    {
        user.Profile = MakeRef<ProfileData>();
        _hub->SetDirectUserData(MakeRef<UserData>(user), {});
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
};

} // namespace App
