#pragma once
#include "core/App.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// One way in which a word stands on a page: a mark before it, and a line from there to the middle of the page.
struct WordLook
{
    void Bind(SceneFields& fields);

    void Write(const std::string& word) const; // an empty one shows nothing
    void PlaceMark() const; // before the word
    void DrawLine(const SceneObject* page) const;
    void ShowMark(bool isShown) const;

    Handle<SceneObject> Root;
    Handle<ClipPlayer> Animation;
    Handle<SceneObject> SquareHead, Line; // the line hangs on the mark
    Handle<Label> WordText, WordDofText, WordEffectText; // sharp, seen through the paper, a glow
};

} // namespace App
