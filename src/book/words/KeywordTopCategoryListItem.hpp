#pragma once
#include "book/words/KeywordCategory.hpp"
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A kind of stories, whose words can be looked up. A locked one tells its owner of taps, too.
class KeywordTopCategoryListItem final : public QelComponent
{
public:
    using OnTap = Callback<void(KeywordCategory::TopCategory category, bool isLock)>;

    void Initialize(KeywordCategory::TopCategory category, bool isLock, OnTap callback);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void SetLock(bool isLock);

    Handle<Label> _titleText, _infoText;
    Handle<Image> _baseImage;
    Handle<SceneObject> _lockIcon, _lockBase;
    Handle<AppButton> _button;
    std::vector<std::string> _baseSprite; // by category

    KeywordCategory::TopCategory _category{};
    bool _isLock = false;
    OnTap _callback;
};

} // namespace App
