/*
 * Dialog content that shows all listed styles of one character in a grid, reached from the id of
 * any one of them.
 */
#pragma once
#include "dialogs/DialogContent.hpp"
#include "kit/icons/PanelPointIcon.hpp"
#include "records/user/chara_names.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// All coats of one person, who share their Thread.
class RarityBreakStyleListDialogContent final : public DialogContent
{
public:
    static Ref<Dialog::Setting> MakeSetting(int64_t styleId);
    void Initialize(int64_t styleId);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnUpdateItem(int index, SceneObject* cell);

    Handle<Label> _titleText, _panelPointNumText;
    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<PanelPointIcon> _panelPointIcon;
    // Filled by Initialize. The grid's index is the position in here, so this order is the one
    // shown.
    List<Ref<PlayerStyleData>> _sameCharaStyleList = List<Ref<PlayerStyleData>>::Empty();
};

} // namespace App
