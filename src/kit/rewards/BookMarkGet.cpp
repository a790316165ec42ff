#include "kit/rewards/BookMarkGet.hpp"

#include "data/rules/item/ItemModelExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BookMarkGet)

void BookMarkGet::Setup(const Setting& setting)
{
    UIUtil::SetDisplay(_title, !setting.Title.empty());
    UIUtil::SetText(_title, setting.Title);
    UIUtil::SetText(_layerName, GetWorldLayerName(MasterdataAccessor::Instance(), setting.WorldLayerId));
    UIUtil::SetText(_count, "×" + std::to_string(setting.Count));
}

Routine BookMarkGet::PlayStart() { return UIUtil::WaitForPlayAnimation(_anim, "Default"); }
Routine BookMarkGet::PlayOut() { return UIUtil::WaitForPlayAnimation(_anim, "Out"); }

} // namespace App
