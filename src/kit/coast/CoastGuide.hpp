#pragma once
#include "art/living/LivingPicture.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Somebody who is at a place on the coast and has something to say, line by line: coast/Guide.json
class CoastGuide final : public QelComponent
{
public:
    struct Words
    {
        std::string Speaker;
        int64_t SpineImageId = 0;
        int64_t BodyAnimationId = 0, FaceAnimationId = 0;
        std::vector<std::string> Lines; // "※※" stands for the hero's name
    };

    void Show(Words words); // nobody is there without a line
    bool IsLoading() const { return _person->IsLoading(); }
    void Move(); // as the words say; once the person is there

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapCharaMessage();
    void ShowLine();

    Handle<LivingPicture> _person;
    Handle<SceneObject> _messageWindow, _messageCursor; // the second one while there is more to say
    Handle<Label> _charaMessage, _charaName;
    Handle<AppButton> _charaTouchBlock;

    Words _words;
    size_t _currentMessageIndex = 0;
};

} // namespace App
