/*
 * Shows a count against a maximum, with one display below the maximum and another once it is
 * reached. Initialize has to come before SetSelectNum, which compares with the stored maximum.
 */
#include "kit/marks/CommonCustomSelect.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonCustomSelect)

void CommonCustomSelect::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_select, _selectMax, _selectNum, _totalNum, _selectMaxNum, _totalMaxNum));
}

void CommonCustomSelect::WhenCreated()
{
    // Hiding both displays now would undo a count that was set before creation.
    if (_isCounted) // while it was hidden
        return;
    UIUtil::SetDisplay(_select, false);
    UIUtil::SetDisplay(_selectMax, false);
}

void CommonCustomSelect::Initialize(int maxNum)
{
    _maxNum = maxNum;
    const std::string most = maxNum < 1 ? "-" : std::to_string(maxNum);
    UIUtil::SetText(_totalNum, "/" + most);
    UIUtil::SetText(_totalMaxNum, "/" + most);
    UIUtil::SetText(_selectMaxNum, most);
    if (maxNum < 1)
        UIUtil::SetText(_selectNum, most);
}

void CommonCustomSelect::SetSelectNum(int num)
{
    _isCounted = true;
    // With a maximum of 5, a count of 4 shows _select and 5 shows _selectMax. A maximum of 0 is
    // never full.
    const bool isFull = _maxNum != 0 && num >= _maxNum;
    UIUtil::SetDisplay(_select, !isFull);
    UIUtil::SetDisplay(_selectMax, isFull);
    // The labels keep the dash from Initialize.
    if (_maxNum == 0)
        return;
    UIUtil::SetText(_selectNum, std::to_string(num));
    UIUtil::SetText(_selectMaxNum, std::to_string(num));
}

} // namespace App
