#include "Recipe.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iterator>

// soundsmith RECIPE OUT.wav: builds a sound from its recipe, with sox for the work. Steps, times in seconds:
//
//     tone WAVE pitch=440 to=220 length=0.3   sine, triangle, square, sawtooth, pluck; `to` glides
//     noise COLOUR length=0.3                 white, pink, brown
//     mix reverb=40 tail=1 loop=0.5           once, last: the whole sound; `loop` blends its end into its start
//
// tone and noise take at= (start), volume=, attack=, release=, each= with every= (repeats), chord=1,1.25,1.5
// (voices, as factors of the pitch). All three take the filters low= (keeps what is lower), high=, band=pitch,width,
// drive=, tremolo=speed,percent, echo=delay,share, phaser=speed.
namespace {

using art::Step;

constexpr int Rate = 44100;

std::string Number(double value) {
    char text[32];
    std::snprintf(text, sizeof text, " %.5f", value);
    return text;
}

std::string Filters(const Step& step) {
    std::string chain;
    if (step.Has("low")) chain += " lowpass" + Number(step.Number("low", 0));
    if (step.Has("high")) chain += " highpass" + Number(step.Number("high", 0));
    if (const auto band = step.Numbers("band", 2, {}); !band.empty())
        chain += " bandpass" + Number(band[0]) + Number(band[1]);
    if (step.Has("drive")) chain += " overdrive" + Number(step.Number("drive", 0)) + " 20";
    if (const auto t = step.Numbers("tremolo", 2, {}); !t.empty()) chain += " tremolo" + Number(t[0]) + Number(t[1]);
    if (const auto e = step.Numbers("echo", 2, {}); !e.empty())
        chain += " echo 0.8 0.8" + Number(e[0] * 1000) + Number(e[1]);
    if (step.Has("phaser")) chain += " phaser 0.8 0.74 3 0.4" + Number(step.Number("phaser", 0.5)) + " -t";
    return chain;
}

class Sound {
public:
    Sound(const std::string& recipe, std::string out) : _recipe(recipe), _out(std::move(out)) {}

    void Build() {
        const Step* mix = nullptr;
        const std::vector<Step> steps = art::ReadRecipe(_recipe);
        for (const Step& step : steps) {
            if (mix) step.Fail("mix must be the last step");
            if (step.verb == "tone" || step.verb == "noise")
                AddLayers(step);
            else if (step.verb == "mix")
                mix = &step;
            else
                step.Fail("there is no step \"" + step.verb + "\"");
            if (!mix) step.CheckAllRead();
        }
        if (_layers.empty()) throw art::RecipeError(_recipe, 1, "makes no sound");
        Finish(mix ? *mix : Step{});
    }

    ~Sound() {
        for (int i = 0; i < _files; ++i) std::remove(File(i).c_str());
        std::remove((_out + ".log").c_str());
    }

private:
    std::string File(int index) const { return _out + "." + std::to_string(index) + ".wav"; }

    void Sox(const std::string& arguments, const Step& step) {
        const std::string log = _out + ".log";
        if (std::system(("sox -V1 -R " + arguments + " 2>'" + log + "'").c_str()) != 0) {
            std::ifstream in(log);
            step.Fail(std::string(std::istreambuf_iterator<char>(in), {}));
        }
    }

    void AddLayers(const Step& step) {
        static const std::string waves = " sine triangle square sawtooth pluck ", noises = " white pink brown ";
        const bool noise = step.verb == "noise";
        const std::string kind = step.FirstWord();
        if ((noise ? noises : waves).find(" " + kind + " ") == std::string::npos)
            step.Fail("there is no " + step.verb + " \"" + kind + "\"");
        const double length = step.Number("length", 0.3), attack = step.Number("attack", 0.005),
                     release = step.Number("release", length * 0.7), pitch = step.Number("pitch", 440),
                     to = step.Number("to", pitch);
        if (length <= 0 || length > 120 || attack + release > length + 1e-6)
            step.Fail("attack and release must fit into the length");
        std::vector<double> chord{1};
        if (step.Has("chord")) {
            const std::string voices = step.Text("chord");
            chord = step.Numbers("chord", 1 + std::count(voices.begin(), voices.end(), ','), {});
        }
        const std::string shape = Filters(step) + " fade h" + Number(attack) + Number(length) + Number(release) +
                                  " vol" + Number(step.Number("volume", 0.5) * 0.25);
        const int each = int(step.Number("each", 1));
        for (int repeat = 0; repeat < each; ++repeat)
            for (const double voice : noise ? std::vector<double>{1} : chord) {
                std::string synth = " synth" + Number(length) + " " + kind + (noise ? "noise" : "");
                if (!noise) {
                    synth += Number(pitch * voice);
                    // sox glides evenly in pitch with "/", but only sines may fall that way: the others would stand
                    // still.
                    if (to != pitch) synth += (to < pitch && kind != "sine" ? ":" : "/") + Number(to * voice).substr(1);
                }
                const double start = step.Number("at", 0) + repeat * step.Number("every", length);
                _layers.push_back(_files++);
                Sox("-n -r " + std::to_string(Rate) + " -c 1 -b 32 '" + File(_layers.back()) + "'" + synth + shape +
                        " pad" + Number(start),
                    step);
            }
    }

    void Finish(const Step& mix) {
        std::string inputs;
        for (const int layer : _layers) inputs += " -v 1 '" + File(layer) + "'";
        std::string chain = " highpass 24" + Filters(mix);
        if (mix.Has("tail")) chain.insert(0, " pad 0" + Number(mix.Number("tail", 0)));
        if (mix.Has("reverb")) chain += " reverb" + Number(mix.Number("reverb", 0)) + " 40 70";
        const double loop = mix.Number("loop", 0);
        const std::string end = " gain -n" + Number(mix.Number("peak", -2));
        mix.CheckAllRead();
        const std::string whole = File(_files++);
        Sox((_layers.size() > 1 ? "-m" : "") + inputs + " -b 32 '" + whole + "'" + chain + " gain -n -6", mix);
        if (loop <= 0) {
            Sox("'" + whole + "' -b 16 '" + _out + "'" + end, mix);
            return;
        }
        // The start, faded in, lies over the end, faded out; what follows the start then follows the end as well. Both
        // are joined at their ends, turned round.
        const std::string body = File(_files++), start = File(_files++);
        Sox("'" + whole + "' '" + body + "' trim" + Number(loop) + " reverse fade t" + Number(loop), mix);
        Sox("'" + whole + "' '" + start + "' trim 0" + Number(loop) + " fade t" + Number(loop) + " reverse", mix);
        Sox("-m -v 1 '" + body + "' -v 1 '" + start + "' -b 16 '" + _out + "' reverse" + end, mix);
    }

    std::string _recipe, _out;
    std::vector<int> _layers;
    int _files = 0;
};

} // namespace

int main(int count, char** args) {
    if (count != 3) {
        std::fprintf(stderr, "usage: soundsmith RECIPE OUT.wav\n");
        return 2;
    }
    try {
        Sound(args[1], args[2]).Build();
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
