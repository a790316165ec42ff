/*
 * Shows a player's friend code with separators and keeps the bare number beside it, so that it can
 * be given out in either form.
 */
#pragma once
#include "core/QelComponent.hpp"
#include "core/util/StringExtensions.hpp"
#include "engine/ui/Label.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// The number by which others find the player.
class FriendCode final : public QelComponent
{
public:
    void SetDisplay(bool isShown) { UIUtil::SetDisplay(_root, isShown); }
    void SetCode(int64_t friendCode)
    {
        _friendCode = friendCode;
        UIUtil::SetText(_code, StringExtensions::WithComma(friendCode));
    }
    // For callers whose widget may be missing. A code below 1 hides the root and leaves the stored
    // number and the text as they were.
    static void SetCode(FriendCode* widget, int64_t friendCode) // below 1 there is none
    {
        if (!widget)
            return;
        widget->SetDisplay(friendCode >= 1);
        if (friendCode >= 1)
            widget->SetCode(friendCode);
    }
    // Plain digits from the stored number, "0" before a code is set. The variant with commas reads
    // the label instead.
    std::string GetCode() const { return std::to_string(_friendCode); }
    std::string GetCodeWithComma() const { return _code ? _code->Text : ""; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_root, _code)); }

    Handle<SceneObject> _root;
    Handle<Label> _code;
    int64_t _friendCode = 0;
};

} // namespace App
