#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// Says what failed and asks what now. It lies above everything, the loading cover included, and stands still in no
// pause of the game.
class ErrorDialog final : public QelComponent
{
public:
    // Ends when a button was tapped: try again, or back to the title, which is also the answer where nobody can be
    // asked.
    static Routine Ask(std::string message, Answer<bool> isRetry);
    static Routine Tell(std::string message); // back to the title is the only way

private:
    void Bind(SceneFields& fields) override;
    void OnTapRetry();
    void OnTapTitle() { _isAnswered = true; }
    static Routine Open(std::string message, bool canRetry, Answer<bool> isRetry);

    Handle<Label> _title, _message, _retryLabel, _toTitleLabel;
    Handle<Button> _retryButton, _toTitleButton;
    bool _isAnswered = false, _isRetry = false;
};

} // namespace App
