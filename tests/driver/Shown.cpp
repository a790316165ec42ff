/*
 * Walks the active objects of all open scenes and answers questions about them in text or pixels:
 * where something is, whether a tap would reach it, which labels say something. ForEach is the
 * common walk under Find, CutByEdge, WhoShows and Describe, so none of them sees an inactive
 * object. Positions go through the canvas for what has a rect and through the main camera for the
 * rest. Nothing is kept between calls.
 */
#include "tests/driver/Shown.hpp"

#include "engine/camera/Camera.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/draw/Window.hpp"
#include "engine/Scene.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RectMask.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "engine/ui/Selectable.hpp"

#include <regex>
#include <sstream>

using namespace Engine;

namespace Shown
{

namespace
{

// The 6 is the length of "Engine", as GCC and Clang write nested names. Whatever lies outside that
// namespace counts as the game's.
bool IsOfGame(const ComponentClass& known) // the compiler's name of a class begins with its namespace
{
    return !std::string_view(known.Type().name()).starts_with("N6Engine");
}

// Matches from the end and climbs with what is left. "Panel/Label" asked of Label leaves "Panel/",
// so the parent must match "Panel"; "MyLabel" leaves "My", which has no slash, and fails. The path
// may stop below the root, but one that climbs past the root fails on the null parent.
bool IsCalled(const SceneObject* object, std::string_view path)
{
    if (!object || !path.ends_with(object->Name))
        return false;
    path.remove_suffix(object->Name.size());
    return path.empty() || (path.ends_with('/') && IsCalled(object->Parent(), path.substr(0, path.size() - 1)));
}

// It lies on the screen to be seen, and no finger pulls it along.
bool IsFixed(const SceneObject* object)
{
    const auto canvas = object->GetInParents<Canvas>();
    if (!canvas || canvas->IsInSpace || object->GetInParents<ScrollRect>() || object->GetInParents<RectMask>())
        return false;
    // One group with no opacity anywhere above hides the object, so the climb goes up to the root.
    for (const SceneObject* above = object; above; above = above->Parent())
        if (const auto group = above->Get<CanvasGroup>(); group && group->Opacity <= 0)
            return false;
    return true;
}

// Without its tags, and in one line.
std::string AsRead(const std::string& text)
{
    static const std::regex tag("<[^>]*>"), line("\n");
    return std::regex_replace(std::regex_replace(text, tag, ""), line, " ");
}

} // namespace

std::string PathOf(const SceneObject* object)
{
    return object->Parent() ? PathOf(object->Parent()) + "/" + object->Name : object->Name;
}

// An inactive object takes its whole subtree out of the walk. Parents come before their children
// and siblings in their order, which is the order that the numbers in Find count by.
void ForEach(const std::function<void(SceneObject* object)>& visit)
{
    // A lambda can't name itself, so it is handed to itself as an argument.
    const auto walk = [&visit](const auto& self, SceneObject* object) -> void
    {
        if (!object->IsActiveInTree())
            return;
        visit(object);
        for (SceneObject* child : object->Children())
            self(self, child);
    };
    for (const auto& scene : Scene::All())
        for (SceneObject* root : scene->Roots())
            walk(walk, root);
}

// Without a '#' this gives every match, with one at most a single object. The number counts from 1
// among the matches: "Card#3" with two cards gives an empty list.
std::vector<SceneObject*> Find(const std::string& path)
{
    const size_t mark = path.find('#');
    std::vector<SceneObject*> found;
    ForEach(
        [name = path.substr(0, mark), &found](SceneObject* object)
        {
            if (IsCalled(object, name))
                found.push_back(object);
        });
    if (mark == path.npos)
        return found;
    // Compared as text, so "#0", "#03" or a mark without a number finds nothing and throws
    // nothing.
    for (size_t i = 0; i < found.size(); ++i)
        if (path.substr(mark + 1) == std::to_string(i + 1))
            return {found[i]};
    return {};
}

// A mesh is aimed at by its middle, since its position may lie at its feet or outside it. Without
// a main camera, what has no rect ends up at zero.
Vector2 CentreOf(const SceneObject* object)
{
    if (const RectTransform* rect = object->GetRect())
        return Canvas::ToScreen(object, rect->GetRect().Centre());
    const Camera* camera = Camera::Main();
    const auto mesh = object->Get<MeshRenderer>();
    return camera ? Vector2(camera->ToScreen(mesh ? mesh->Middle() : object->GetTransform()->Position())) : Vector2();
}

// The object must have a rect, which is used unchecked. Both corners are converted, so the size is
// in pixels too and not in canvas units.
Rect AreaOf(const SceneObject* object)
{
    const Rect area = object->GetRect()->GetRect();
    const Vector2 low = Canvas::ToScreen(object, {area.X, area.Y});
    const Vector2 high = Canvas::ToScreen(object, Vector2(area.X, area.Y) + area.Size());
    return {low.X, low.Y, high.X - low.X, high.Y - low.Y};
}

// The checks run from the coarse to the fine, and the first that fails gives the answer. Later
// ones lean on earlier ones: the hit test is only asked about a point inside the window.
std::string WhyNotTap(const SceneObject* object)
{
    const Camera* camera = Camera::Main();
    // Comes before the window check, because a point behind the camera can still be projected to a
    // place inside the window.
    if (!object->GetRect() && camera && camera->ToScreen(object->GetTransform()->Position()).Z <= 0)
        return "it is behind the camera";
    if (!Rect{0, 0, Window::Size().X, Window::Size().Y}.Contains(CentreOf(object)))
        return "its middle lies outside the window";
    // What stands in space is done here; the rest asks the canvas what lies under the finger.
    if (!object->GetRect() && camera)
        return "";
    const Canvas::Hit hit = Canvas::Find(CentreOf(object));
    const SceneObject* top = hit.Object;
    if (!top)
        return "nothing there takes touches";
    // Kinship either way is fine: the finger may meet a picture inside the button, or the button
    // around the label that was asked for.
    if (!top->IsBelow(object) && !object->IsBelow(top))
        return "it is covered by " + PathOf(top);
    const auto control = object->GetInParents<Selectable>();
    // The hit is related to the object but lies outside its control, as when the list behind a
    // clipped button takes the touch.
    if (control && !top->IsBelow(control->GetSceneObject()))
        return "its list has scrolled it out of sight";
    constexpr float slow = 100; // units a second
    if (const auto list = object->GetInParents<ScrollRect>(); list && list->Velocity.Length() > slow)
        return "its list still glides: a finger would only stop it";
    return hit.IsInteractable && (!control || control->IsInteractable()) ? "" : "it is disabled";
}

std::string CutByEdge()
{
    if (Camera::Main()) // signs hang over what stands in space, wherever that is
        return {};
    const Rect window{0, 0, Window::Size().X, Window::Size().Y};
    std::ostringstream found;
    ForEach(
        [&](const SceneObject* object)
        {
            const auto label = object->Get<Label>();
            if (!label || !label->IsActiveAndEnabled() || !IsFixed(object))
                return;
            const Rect area = object->GetRect()->GetRect();
            const TextLayout& text = label->Layout();
            for (const TextLayout::Line& line : text.Lines)
            {
                // Two opposite corners stand for the line: its left end on the baseline, and its
                // right end half a text size higher. If just one of them is in the window, the
                // edge cuts the line. In a window 1000 wide, a line from 950 to 1050 is reported;
                // one from 1010 to 1100 lies wholly outside and is not.
                const Vector2 start{area.X + line.Left, area.Y + area.Height + line.BaseLine};
                const Vector2 low = Canvas::ToScreen(object, start);
                const Vector2 high = Canvas::ToScreen(object, start + Vector2{line.Width, text.TextSize / 2});
                if (window.Contains(low) != window.Contains(high))
                    found << "  " << PathOf(object) << " \"" << AsRead(label->Text) << "\" at " << low.X << ", "
                          << low.Y << "\n";
            }
        });
    return found.str();
}

// Compares with the text as read, so a phrase is found across tags and line breaks, with a space
// for each break. An empty text matches every label. The classes are listed from the label up to
// the root, nearest first.
std::string WhoShows(const std::string& text)
{
    std::ostringstream found;
    ForEach(
        [&](const SceneObject* object)
        {
            const auto label = object->Get<Label>();
            if (!label)
                return;
            const std::string read = AsRead(label->Text);
            if (read.find(text) == std::string::npos)
                return;
            found << "  " << PathOf(object) << " \"" << read << "\":";
            for (const SceneObject* above = object; above; above = above->Parent())
                for (const Component* component : above->Components())
                    if (const auto* known = ComponentClass::Find(typeid(*component)); known && IsOfGame(*known))
                        found << " " << known->Name();
            found << "\n";
        });
    return found.str();
}

// Gives the text raw, with its tags and breaks. A label without text is left out unless it sits on
// a control.
std::string Describe()
{
    std::ostringstream text;
    for (const auto& scene : Scene::All())
        text << "  scene " << scene->Name() << "\n";
    ForEach(
        [&text](const SceneObject* object)
        {
            const auto label = object->Get<Label>();
            const auto control = object->Get<Selectable>();
            if (!control && (!label || label->Text.empty()))
                return;
            text << "  " << PathOf(object);
            if (label)
                text << " \"" << label->Text << "\"";
            if (control && !control->IsInteractable())
                text << " (disabled)";
            text << "\n";
        });
    return text.str();
}

} // namespace Shown
