#pragma once
#include "book/replay/ScenarioListCautionDialogContent.hpp"
#include "book/replay/ScenarioListItem.hpp"
#include "book/VarnelPage.hpp"
#include "engine/Coroutine.hpp"
#include "engine/ui/Canvas.hpp"
#include "hub/drama/DramaSetting.hpp"
#include "records/master/message_ids.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// The stories that can be read again, level below level. Whoever opens it, takes it away when the callback has come.
class ScenarioList final : public VarnelPage
{
public:
    using ItemType = ScenarioItemType;
    enum class FinishType
    {
        Normal,
        ToBookmark
    };

    static inline int64_t CharaId = 0; // whose stories the next Initialize opens on

    Callback<void()> OnStartDrama, OnFinishDrama; // while a story plays, nothing of its reader's may be seen
    Callback<void(ItemType)> OnListChange; // also when the player goes back on the first level

    // `effectObjects` are hidden while a story plays.
    void Initialize(Handle<Canvas> canvas, std::vector<Handle<SceneObject>> effectObjects, ItemType type,
        Callback<void(FinishType)> callback);
    // After the service's end: nothing is sent.
    void InitializeRecollection(Handle<Canvas> canvas, std::vector<Handle<SceneObject>> effectObjects, ItemType type,
        Callback<void(FinishType)> callback);
    void OnTapBack();

    bool IsReady() const override { return !_task.IsRunning() && !_isBelowMenu; }
    void SetCommonMenu() override { _isBelowMenu = true; }
    bool IsStateCommonMenu() const override { return _isBelowMenu; }
    void BackState() override { _isBelowMenu = false; }
    void SetCanvasSortOrder(int order);

    // ---- where the reader is

    ItemType GetCurrentItemType() const { return _place.Type; }
    MstDramaSceneTypeEnum GetCurrentSceneType() const { return _place.SceneType; }
    Ref<const MstWorldLayerRecord> GetCurrentWorldLayer() const { return _place.WorldLayer; }
    int64_t GetCurrentCharaId() const { return _place.CharaId; }
    int64_t GetCurrentStyleId() const { return _place.StyleId; }
    int64_t GetCurrentChapterId() const { return _place.ChapterId; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _task.Update(); }

    Routine Open();
    void ChangeTo(ItemType type, bool isReturn = false);
    Routine ChangeList(bool isReturn);
    Routine Close();
    void CreateList();
    void ShowList();
    void UpdateItem(int index, SceneObject* cell);
    void PlayBgm() const;
    ItemType GetParent() const;

    void OnTapNameFilter(ScenarioNameFilter filter);
    void OnTapTopCategory(ScenarioTopCategory category, bool isLock);
    void OnTapChapter(Ref<const MstWorldLayerRecord> worldLayer);
    void OnTapCategory(MstDramaSceneTypeEnum type, bool isLock);
    void OnTapWorldCategory(MstDramaSceneTypeEnum type, bool isLock);
    void OnTapSideStory(Ref<const MstDramaChapterRecord> chapter, bool isLock);
    void OnTapEventCategory(Ref<const MstDramaChapterRecord> chapter, MstDramaSceneTypeEnum type, bool isLock);
    void OnTapChara(int64_t charaId, bool isLock);
    void OnTapStyle(int64_t styleId, bool isLock, bool isCharaLock);
    void OnTapScene(Ref<const MstDramaSceneRecord> scene, ScenarioSceneListItem::CautionType caution);
    void OpenChapter(const MstDramaChapterRecord* chapter, MstDramaSceneTypeEnum type, bool isLock);

    Routine ShowCharaCaution(int64_t charaId, MstMessageTypeEnum message = MstMessageTypeEnum::MsgCharaNotHaveCaution,
        Dialog::CancelOperationType cancel = Dialog::CancelOperationType::Default);
    Routine ShowStyleCaution(int64_t styleId);
    Routine ShowCaution(ScenarioListCautionDialogContent::Setting caution,
        Dialog::CancelOperationType cancel = Dialog::CancelOperationType::Default);
    void TellLocked(const MstDramaSceneRecord& scene);

    // ---- ScenarioReplay.cpp: a story is read again

    Routine Replay(Ref<const MstDramaSceneRecord> scene);
    Routine SendRead(Ref<DramaResult> result);
    bool IsNeedUpdateUserData(const MstDramaSceneRecord& scene) const;
    void SetDisplay(bool isShown);

    Handle<SceneObject> _nameFilterRoot, _nullEmpty;
    std::vector<Handle<AppToggle>> _nameFilterTabs;
    Handle<ClipPlayer> _animation; // "Default", "Out", "Return_In", "Return_Out"
    Handle<QelUIEndlessGrid> _endlessGrid;
    Ref<const Template> _cautionDialogContent;
    std::string _readBeforeText; // a story of a past event waits for the one before it

    Handle<Canvas> _canvas;
    std::vector<Handle<SceneObject>> _effectObjects;
    Callback<void(FinishType)> _callback;

    ScenarioPlace _place;
    List<ScenarioItemData> _items;
    int64_t _eventUnreadSceneId = 0;
    int64_t _focusCharaId = 0; // whose row is in view when the reader comes back to it
    Coroutine _task;
    bool _isBelowMenu = false;
};

} // namespace App
