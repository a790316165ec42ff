#pragma once
#include "book/VarnelPage.hpp"
#include "engine/Callback.hpp"
#include "records/user/rules.hpp"

namespace App
{

// The towns with an answer, where a ribbon calls the other tide back.
class RedoList final : public VarnelPage
{
public:
    void Initialize(Callback<void(Ref<CalcBookmark::CalcResult>)> onTapUse); // on every opening

    bool IsReady() const override { return !_isResting; }
    void SetCommonMenu() override { _isResting = true; }
    bool IsStateCommonMenu() const override { return _isResting; }
    void SetCaptureScreen() { _isResting = true; }
    bool IsStateCaptureScreen() const { return _isResting; }
    void BackState() override { _isResting = false; }

    void SetDisplayButton(bool) {}
    void PlayUnlockAnimation(const Ref<CalcBookmark::CalcResult>&) {}

private:
    Callback<void(Ref<CalcBookmark::CalcResult>)> _onTapUse;
    bool _isResting = false;
};

} // namespace App
