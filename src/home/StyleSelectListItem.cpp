#include "home/StyleSelectListItem.hpp"

#include "records/user/chara.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(StyleSelectListItem)

void StyleSelectListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_characterIcon, _commonIconParam, _selected, _button));
}

void StyleSelectListItem::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnTap(_style); }});
}

void StyleSelectListItem::Initialize(const Ref<PlayerStyleData>& style, SortParam::Type paramType)
{
    _style = style;
    _characterIcon->InitializeByStyleId({}, style->StyleId);
    _commonIconParam->Initialize({.StyleItemSetting = {.StyleData = style, .SortParam = paramType}});
}

void StyleSelectListItem::SetSelected(bool isSelected) { UIUtil::SetDisplay(_selected, isSelected); }

} // namespace App
