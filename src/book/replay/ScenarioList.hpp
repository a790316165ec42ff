#pragma once
#include "book/VarnelPage.hpp"
#include "engine/Callback.hpp"
#include "engine/Handle.hpp"
#include "engine/ui/Canvas.hpp"
#include "records/Forward.hpp"
#include "records/master/drama.hpp"

#include <vector>

namespace App
{

// The stories that can be read again.
class ScenarioList final : public VarnelPage
{
public:
    enum class ItemType // the level that is shown
    {
        ScenarioTop,
        ChapterSelect,
        MainStoryCategory,
        WorldCategory,
        BondStory,
        SideStory,
        EventCategory,
        Scene,
        Chara,
        Style
    };
    enum class FinishType
    {
        Normal,
        ToBookmark
    };

    static inline int64_t CharaId = 0; // whose stories the next Initialize opens on

    void Initialize(Handle<Canvas> canvas, std::vector<Handle<SceneObject>> effectObjects, ItemType type,
        Callback<void(FinishType)> callback);
    Callback<void()> OnStartDrama, OnFinishDrama;
    Callback<void(ItemType)> OnListChange;

    void OnTapBack();
    bool IsReady() const override { return true; }
    void SetCommonMenu() override { _isBelowMenu = true; }
    bool IsStateCommonMenu() const override { return _isBelowMenu; }
    void BackState() override { _isBelowMenu = false; }

    ItemType GetCurrentItemType() const { return _type; }
    MstDramaSceneTypeEnum GetCurrentSceneType() const { return MstDramaSceneTypeEnum::MainStory; }
    Ref<const MstWorldLayerRecord> GetCurrentWorldLayer() const { return {}; }
    int64_t GetCurrentCharaId() const { return 0; }
    int64_t GetCurrentChapterId() const { return 0; }

private:
    Callback<void(FinishType)> _callback;
    ItemType _type{};
    bool _isBelowMenu = false;
};

} // namespace App
