/*
 * Turns battle news into flying texts, taken from a pool that grows up to Most. Being active marks
 * a text as taken; its callback switches it off, which gives it back, and then passes the answer
 * on.
 */
#include "battle/hud/FlyTexts.hpp"

#include "base/Log.hpp"
#include "engine/ui/Canvas.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(FlyTexts)

void FlyTexts::WhenCreated()
{
    BattleNews::OnFlyText.Add({this, &FlyTexts::Show});
    BattleNews::OnFlyTextOrder.Add({this, &FlyTexts::SetOrder});
}

void FlyTexts::SetOrder(int order)
{
    const auto canvas = GetSceneObject()->Get<Canvas>();
    if (!canvas)
        return;
    // Kept once, before the first change: from 10, the orders 50, 60 and 0 give 50, 60 and 10
    // again.
    if (!_order)
        _order = canvas->Order;
    canvas->Order = order > 0 ? order : *_order;
}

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
        // When SetValue throws before Play has started, no clip will end this text, so it is
        // finished here to free its place and the fight.
        text->Finish();
    }
}

} // namespace App
