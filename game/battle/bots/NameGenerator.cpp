/*
 * Loads three word lists once, on the first call, and draws each name from them or from a numbered
 * fallback.
 */
#include "game/battle/bots/NameGenerator.h"

#include "engine/maths/Random.h"
#include "engine/templates/Assets.h"

namespace {

// The lines of a text below assets/config/Bots/.
class WordList {
public:
    explicit WordList(const String& name) {
        String text = engine::Assets::Text("Bots/" + name);
        if (!text.IsNull()) _words = text.Split('\n');
        std::erase_if(_words, [](const String& word) { return word.IsNullOrEmpty(); });
        // Keeps Draw from indexing an empty list when the text is missing or blank.
        if (_words.empty()) _words.push_back("Sailor");
    }
    const String& Draw() const {
        return _words[static_cast<size_t>(engine::Random::Shared().Range(0, static_cast<int>(_words.size())))];
    }

private:
    std::vector<String> _words;
};

} // namespace

String NameGenerator::GenerateName() {
    static const WordList adjectives("adjectives"), nouns("nouns"), _usernamesDatabase("usernamesdatabase");
    engine::Random& random = engine::Random::Shared();
    String words = "Bot";
    // About 15 in 100 names join two words. The second draw splits the rest into about 72 user
    // names and 13 numbered bots.
    if (random.Value() > 0.85f) {
        words = adjectives.Draw();
        words = words + nouns.Draw();
    } else if (random.Value() > 0.15f) {
        return _usernamesDatabase.Draw();
    }
    return Format("{}{}", words, random.Range(10, 9999));
}
