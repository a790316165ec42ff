/*
 * Declares the content of the dialog that confirms a draw paid with gems.
 */
#pragma once
#include "dialogs/DialogContent.hpp"
#include "records/master/gacha.hpp"

namespace App
{

class GachaUseGemDialogContent final : public DialogContent
{
public:
    void Initialize(int64_t useGem, bool canFree, Ref<const MstGachaRecord> gacha);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<Label> _message, _term;
    Handle<Label> _beforePayNum, _afterPayNum, _beforeFreeNum, _afterFreeNum;
    Handle<SceneObject> _afterPayShort, _afterFreeShort; // in their place
    // One for each pair of enough or short and free or paid only; Initialize shows a single one of
    // them.
    Handle<SceneObject> _freeWarning, _payWarning, _payShortWarning, _freeShortWarning;
    Handle<AppButton> _lawButton;
};

} // namespace App
