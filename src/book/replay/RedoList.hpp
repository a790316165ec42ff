#pragma once
#include "book/replay/RedoListItem.hpp"
#include "book/VarnelPage.hpp"
#include "engine/Coroutine.hpp"
#include "engine/Reply.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

class RedoDialogContent;

// The towns whose Question has an answer: where a ribbon calls the next tide back, and where the answer can be changed
// once both are known. Its owner uses the ribbon; meanwhile, and below the menu or a picture being taken, it rests.
class RedoList final : public VarnelPage
{
public:
    void Initialize(Callback<void(Ref<CalcBookmark::CalcResult>)> onTapUse); // on every opening

    bool IsReady() const override { return _rest == Rest::None && !_task.IsRunning(); }
    void SetCommonMenu() override { _rest = Rest::CommonMenu; }
    bool IsStateCommonMenu() const override { return _rest == Rest::CommonMenu; }
    void SetCaptureScreen() { _rest = Rest::CaptureScreen; }
    bool IsStateCaptureScreen() const { return _rest == Rest::CaptureScreen; }
    void BackState() override;

    void SetDisplayButton(bool isShown) { UIUtil::SetDisplay(_nullButton, isShown); }
    void PlayUnlockAnimation(const Ref<CalcBookmark::CalcResult>& result);

private:
    enum class Rest
    {
        None,
        ExecUseBookmark,
        CommonMenu,
        CaptureScreen
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _task.Update(); }

    void CreateRedoList();
    void ShowLatestLayerInfo();
    void OnUpdateItem(int index, SceneObject* cell);
    void InitializeItem(RedoListItem* item, const Ref<const MstWorldLayerRecord>& worldLayer);
    void SetItemButtonsEnabled(bool isEnabled);

    void OnTapToUseItem(Ref<CalcBookmark::CalcResult> result, Handle<RedoListItem> item);
    void OnTapSwitch(Ref<CalcBookmark::CalcResult> result, Handle<RedoListItem> item);
    void OnTapItemList();
    Routine ShowItemList();
    Routine ShowRedoSwitch(Ref<CalcBookmark::CalcResult> result, Handle<RedoListItem> item);
    Reply<MstDestinyRouteTypeFlags> AskRoute(CalcBookmark::CalcResult result);

    Handle<SceneObject> _nullEmpty, _nullButton, _nullCaution;
    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<AppButton> _itemListButton;
    Handle<Label> _latestLayerInfo;
    Ref<const Template> _bookmarkListDialogContent, _redoSwitchDialogContent;

    Callback<void(Ref<CalcBookmark::CalcResult>)> _onTapUse;
    List<Ref<const MstWorldLayerRecord>> _items;
    Handle<RedoDialogContent> _redoSwitch; // while it is open
    Handle<RedoListItem> _selectedItem; // for which a ribbon is used
    Rest _rest = Rest::None;
    Coroutine _task; // a dialog
};

} // namespace App
