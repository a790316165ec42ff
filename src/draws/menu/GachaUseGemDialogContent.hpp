#pragma once
#include "dialogs/DialogContent.hpp"
#include "records/master/gacha.hpp"

namespace App
{

// What a draw takes of the Pearls that the player found and of those that they bought.
struct GemPayment
{
    int64_t Free = 0, Paid = 0; // afterwards; below 0 when they don't suffice

    // `canFree`: those that were found are spent, and first.
    static GemPayment Of(int64_t useGem, bool canFree, int64_t free, int64_t paid);
    bool IsEnough() const { return Paid >= 0; }
};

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
    Handle<SceneObject> _freeWarning, _payWarning, _payShortWarning, _freeShortWarning;
    Handle<AppButton> _lawButton;
};

} // namespace App
