#include "art/living/AppSkeletalWidget.hpp"

namespace App
{

HOVRA_COMPONENT(AppSkeletalWidget)

void AppSkeletalWidget::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_pictures, _body, _face, _clips));
    fields.BindOptional(NAMED(Mood, _pose));
}

void AppSkeletalWidget::WhenCreated()
{
    _body->Picture = PictureOf(_pose);
    WhenFieldsChanged();
}

void AppSkeletalWidget::WhenFieldsChanged()
{
    _face->SetEnabled(!Mood.empty());
    _face->Picture = Mood.empty() ? "" : PictureOf(Mood);
}

bool AppSkeletalWidget::HasAnimation(std::string_view name) const
{
    if (!_clips)
        return false;
    _clips->Prepare();
    return _clips->Find(name) != nullptr;
}

void AppSkeletalWidget::SetAnimation(int track, std::string_view name, float fadeSeconds) const
{
    _clips->Restart(name, fadeSeconds, track);
}

void AppSkeletalWidget::AddAnimation(int track, std::string_view name) const
{
    _clips->PlayQueued(name, ClipPlayer::QueueMode::CompleteOthers, track);
}

} // namespace App
