#pragma once
#include "engine/Routine.hpp"
#include "engine/ui/Image.hpp"
#include "ui/QelUIRubyText.hpp"

#include <vector>

// What the moments of a word have in common: the open book, and nobody talks.
namespace App::KeywordPage
{

Routine HideTalkWindow();
void ShowBook(const std::vector<Handle<Image>>& images);
void Write(const std::vector<Handle<QelUIRubyText>>& labels, const std::string& word);

} // namespace App::KeywordPage
