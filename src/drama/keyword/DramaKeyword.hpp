#pragma once
#include "drama/stage/DramaPart.hpp"
#include "records/user/progress.hpp"
#include "ui/AppButton.hpp"

namespace App
{

class KeywordInfoWindow;

// Shows over the story what a word means.
class DramaKeyword final : public DramaPart
{
public:
    void Show(const Ref<const KeywordData>& keyword, Callback<void()> onClosed); // nothing while another one is shown
    void Close();

private:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void Display(bool isShown);

    Handle<KeywordInfoWindow> _infoWindow;
    Handle<AppButton> _keywordInfoBackButton; // all around the window
    Callback<void()> _callback;
    bool _isShown = false;
};

} // namespace App
