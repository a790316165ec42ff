/*
 * Declares one row of the step list and the dialog content that owns the settings behind the rows.
 * Initialize fills the settings and starts the loading routine, and EachFrame carries that routine
 * on. The rows are built at its end.
 */
#pragma once
#include "dialogs/Dialog.hpp"
#include "draws/GachaUtil.hpp"
#include "engine/Coroutine.hpp"
#include "kit/items/ItemList.hpp"
#include "kit/Rows.hpp"
#include "ui/QelUICanvasGroupColor.hpp"

namespace App
{

// One step: what comes with it, and how likely what it features is.
class GachaStepUpDetailItem final : public QelComponent
{
public:
    struct Setting
    {
        // Must be set: the code that looks up the rates and the row itself both read it without a
        // check.
        Ref<const MstGachaOptionStepUpRecord> StepUpRecord;
        bool StepFinished = false;
        // Both stay empty until a featured rate is found. The rate is kept without its percent
        // sign, which the row adds.
        std::string SpecialDisplayName, SpecialRateStr;
    };
    void Initialize(const Setting& setting);

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _root;
    Handle<QelUICanvasGroupColor> _groupColor;
    Colour _inactiveColor;
    Handle<SceneObject> _specialTop;
    Handle<ItemList> _itemIcons;
    Handle<Label> _specialInfoText01, _specialInfoText02, _stepNumText;
};

class GachaStepUpDetailDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    void Initialize(int64_t gachaId);
    void Setup(Dialog* parentDialog) override { _parentDialog = parentDialog; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_row, _grid, _emptyText, _loopInfoText)); }
    void EachFrame() override { _load.Update(); }
    Routine Load(); // the chances, then the list

    Ref<const Template> _row;
    Handle<SceneObject> _grid, _emptyText;
    Handle<Label> _loopInfoText;

    std::vector<GachaStepUpDetailItem::Setting> _infoList;
    Rows<GachaStepUpDetailItem> _rows;
    Handle<Dialog> _parentDialog;
    Coroutine _load;
};

} // namespace App
