/*
 * Hands the two texts to the labels in order; a label beyond the second is treated as having an
 * empty text.
 */
#include "drama/overlay/DramaCutInText.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaCutInText)

void DramaCutInText::Setup(const std::array<Text, 2>& texts)
{
    for (size_t i = 0; i < _texts.size(); ++i)
    {
        const Text text = i < texts.size() ? texts[i] : Text();
        UIUtil::SetText(_texts[i], text);
        if (text.empty())
            UIUtil::SetDisplay(_texts[i], false);
    }
}

} // namespace App
