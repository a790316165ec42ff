/*
 * Shows one character style as a cell that can be tapped, held and marked as selected.
 */
#include "kit/cells/PersonItem.hpp"

#include "records/user/chara.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(PersonItem)

void PersonItem::Bind(SceneFields& fields) { fields.Bind(NAMED(_characterIcon, _commonIconParam, _selected, _button)); }

void PersonItem::WhenCreated()
{
    // Both listeners read _style when they fire, so they report the style of the latest Initialize
    // and needn't be added again.
    UIUtil::AddListener(_button, {this, [this] { OnTap(_style); }});
    UIUtil::AddListenerLongPress(_button, {this, [this] { OnPress(_style); }});
}

// The style must not be null: its StyleId is read at once.
void PersonItem::Initialize(const Ref<PlayerStyleData>& style, SortParam::Type paramType)
{
    _style = style;
    _characterIcon->InitializeByStyleId({}, style->StyleId);
    _commonIconParam->Initialize({.StyleItemSetting = {.StyleData = style, .SortParam = paramType}});
}

void PersonItem::SetSelected(bool isSelected) { UIUtil::SetDisplay(_selected, isSelected); }

} // namespace App
