/*
 * Switches the ground on and off, and writes the number even while its plate is hidden.
 */
#include "kit/icons/CountedFaceIcon.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

void CountedFaceIcon::SetBase(bool onOff) { UIUtil::SetDisplay(_base, onOff); }

void CountedFaceIcon::SetNum(bool dispNum, int64_t num)
{
    UIUtil::SetDisplay(_baseNum, dispNum);
    UIUtil::SetText(_baseNumText, std::to_string(num));
}

} // namespace App
