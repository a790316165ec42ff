#include "battle/hud/FlyTexts.hpp"

#include "base/Log.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(FlyTexts)

void FlyTexts::WhenCreated() { BattleNews::OnFlyText.Add({this, &FlyTexts::Show}); }

Handle<FlyText> FlyTexts::Rent()
{
    if (!IsActiveAndEnabled())
        return nullptr;
    for (const auto& text : _all)
        if (!text->GetSceneObject()->IsActive())
        {
            text->GetSceneObject()->SetActive(true);
            return text;
        }
    if (_all.size() == Most)
        return nullptr;
    return _all.emplace_back(Instantiate<FlyText>(_flyText, GetSceneObject()));
}

// Whoever it belongs to counts on an answer: their turn waits for it, and so does the place that the text takes.
void FlyTexts::Show(EntityActor* entityActor, const FlyTextData& data, Callback<void()> finish)
{
    const Handle<FlyText> text = Rent();
    if (!text)
        return finish();
    text->Initialize(entityActor,
        {this, [text, finish]
            {
                UIUtil::SetDisplay(text, false);
                finish();
            }});
    try
    {
        text->SetValue(data);
    }
    catch (const std::exception& error)
    {
        Log::Warning("battle", "no text flies: ", error.what());
        text->Finish();
    }
}

} // namespace App
