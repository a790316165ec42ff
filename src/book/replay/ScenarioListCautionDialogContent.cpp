/*
 * Fills the dialog's title, message and face from one Setting, and hides the title and icon
 * objects when there is nothing to put in them.
 */
#include "book/replay/ScenarioListCautionDialogContent.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ScenarioListCautionDialogContent)

void ScenarioListCautionDialogContent::Initialize(const Setting& setting)
{
    UIUtil::SetDisplay(_nullTitle, !setting.Title.empty());
    UIUtil::SetText(_titleText, setting.Title);
    UIUtil::SetText(_messageText, setting.Message);
    UIUtil::SetDisplay(_iconRoot, setting.CharaId > 0 || setting.StyleId > 0);
    // If both ids are set, the character's wins.
    if (setting.CharaId > 0)
        _icon->InitializeByCharaId({}, setting.CharaId);
    else if (setting.StyleId > 0)
        _icon->InitializeByStyleId({}, setting.StyleId);
}

} // namespace App
