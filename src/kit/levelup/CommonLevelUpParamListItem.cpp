#include "kit/levelup/CommonLevelUpParamListItem.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonLevelUpParamListItem)

void CommonLevelUpParamListItem::Initialize(const Text& text, int64_t before, int64_t after)
{
    UIUtil::SetText(_textParam, text);
    UIUtil::SetText(_textBefore, std::to_string(before));
    UIUtil::SetText(_textAfter, std::to_string(after));
    UIUtil::SetText(_textDiff, "+" + std::to_string(after - before));
    UIUtil::SetDisplay(_textDiff, before != after);
}

} // namespace App
