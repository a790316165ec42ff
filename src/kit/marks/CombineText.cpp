/*
 * Joins an optional prefix, a value and an optional suffix into one label, each in its own size
 * tag.
 */
#include "kit/marks/CombineText.hpp"

#include "base/Format.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CombineText)

void CombineText::SetText(const std::string& text, bool prefixOnOff, bool suffixOnOff)
{
    if (!_targetText)
        _targetText = Get<Label>();
    // A part has to be enabled in the scene and asked for by the caller; otherwise it adds no tag.
    const auto part = [](const TextInfo& info, bool isOn)
    { return isOn && info.Enabled ? CreateText(info.Text, info.Parcent) : ""; };
    UIUtil::SetText(_targetText, part(_prefix, prefixOnOff) + CreateText(text, 100) + part(_suffix, suffixOnOff));
}

std::string CombineText::CreateText(const std::string& text, int size)
{
    return Format("<size={0}%>{1}</size>", {size, text});
}

} // namespace App
