// uses: rooms
// One host process on one core, full of rooms whose eight players stream ten times a second and raise an event once a
// second. Prints how long messages took from player to player, and how busy the core was.
#include "base/Log.h"
#include "rooms/Host.h"
#include "rooms/Link.h"

#include <chrono>
#include <fmt/core.h>
#include <poll.h>
#include <sched.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace rooms;
using Clock = std::chrono::steady_clock;
using std::chrono::microseconds;
using std::chrono::milliseconds;

namespace {

constexpr int PlayersPerRoom = 8;
// Each thread runs one Crowd with a fifth of the players. For 100 rooms that is 800 players, so
// 160 a thread on three sockets of 64, 64 and 32.
constexpr int Threads = 5;
constexpr int BotsPerSocket = 64;
constexpr auto Warmup = milliseconds(1'500), Measured = milliseconds(5'000);

int64_t Micros() { return std::chrono::duration_cast<microseconds>(Clock::now().time_since_epoch()).count(); }

// The last core is the host's alone.
void UseCores(bool last) {
    int count = static_cast<int>(std::thread::hardware_concurrency());
    cpu_set_t cores;
    CPU_ZERO(&cores);
    // With four cores, true picks core 3 and false picks 0 to 2. On a single core both calls pick
    // that one, or the set would be empty for one of them.
    for (int core = 0; core < count; core++)
        if ((core == count - 1) == last || count == 1) CPU_SET(core, &cores);
    sched_setaffinity(0, sizeof cores, &cores);
}

// The child process: serves every 10 ms until the parent closes the pipe, then writes the share of the core it took.
void RunHost(int portPipe, int endPipe, int connections) {
    UseCores(true);
    Host host({.port = 0, .connections = connections});
    uint16_t port = host.Port();
    if (write(portPipe, &port, sizeof port) != sizeof port) _exit(1);
    pollfd end{endPipe, POLLIN, 0};
    auto cpu = [] {
        rusage used{};
        getrusage(RUSAGE_SELF, &used);
        return (used.ru_utime.tv_sec + used.ru_stime.tv_sec) * 1e6 +
               static_cast<double>(used.ru_utime.tv_usec + used.ru_stime.tv_usec);
    };
    double usedBefore = 0;
    int64_t begun = 0;
    // An empty pipe keeps the loop going. The parent's byte makes poll return 1, but `begun` is
    // still 0, so the body runs, reads the byte and starts the measured span. After that, the next
    // thing poll can report is the closed pipe, and that ends the loop.
    for (auto next = Clock::now(); poll(&end, 1, 0) == 0 || begun == 0; next += milliseconds(10)) {
        if (end.revents & POLLIN) { // everybody has joined
            char ignored;
            if (read(endPipe, &ignored, 1) == 1) usedBefore = cpu(), begun = Micros();
        }
        host.Serve();
        std::this_thread::sleep_until(next);
        // A late round gives up the ticks it missed instead of running them in a burst. If a round
        // planned for 0 ms ends at 50, `next` becomes 40, and the loop's step then plans the next
        // round for 50.
        next = std::max(next, Clock::now() - milliseconds(10));
    }
    // Both spans are in microseconds, so 2.5 s of processor time within 5 s gives 50. User and
    // system time both count, the latter for the work on the sockets.
    double share = 100 * (cpu() - usedBefore) / static_cast<double>(Micros() - begun);
    if (write(portPipe, &share, sizeof share) != sizeof share) _exit(1);
    // Leaves without the exit handlers and without flushing stdio. The child holds a copy of the
    // parent's output buffer, and a normal exit could print the figures of an earlier Bench a
    // second time.
    _exit(0);
}

// `actor` is 0 until the room has let the player in and again after a disconnect; Crowd::Run lets
// a bot play only while it is set.
struct Bot {
    ENetPeer* peer = nullptr;
    int room = 0;
    int actor = 0;
    Clock::time_point nextStream, nextEvent;
};

// Some players of many rooms, on one thread.
class Crowd {
public:
    Crowd(uint16_t port, int first, int last) {
        for (int i = first; i < last; i++) {
            if ((i - first) % BotsPerSocket == 0) _sockets.push_back(OpenSocket(nullptr, BotsPerSocket));
            // Each bot has its own allocation because its peer keeps a bare pointer to it, which
            // must still hold when the vector grows.
            _bots.push_back(std::make_unique<Bot>(Bot{.room = i / PlayersPerRoom}));
            ENetAddress address{.host = ENET_HOST_TO_NET_32(0x7f000001), .port = port};
            _bots.back()->peer = enet_host_connect(_sockets.back(), &address, 2, ProtocolNumber);
            _bots.back()->peer->data = _bots.back().get();
        }
    }
    void Run(const std::atomic<bool>& stop) {
        while (!stop) {
            for (ENetHost* socket : _sockets) {
                ENetEvent event;
                // The service call does the network work and hands out the first event. The inner
                // loop then takes those already queued, without touching the network again.
                if (enet_host_service(socket, &event, 0) <= 0) continue;
                do Handle(event);
                while (enet_host_check_events(socket, &event) > 0);
            }
            for (auto& bot : _bots)
                if (bot->actor) Play(*bot);
            std::this_thread::sleep_for(microseconds(200));
        }
    }
    // The main thread reads `Joined` and sets `Measure` while Run is going, hence the atomics.
    // `Delays` has no such guard and may be read from outside only once the thread has been
    // joined.
    std::atomic<int> Joined = 0;
    std::atomic<bool> Measure = false;
    std::vector<int32_t> Delays; // µs

private:
    static void Send(Bot& bot, const Packet& packet, bool reliable = true) {
        enet_peer_send(bot.peer, reliable ? ReliableChannel : StreamChannel,
                       MakePacket(packet.Bytes(), reliable).release());
    }
    void Handle(const ENetEvent& event) {
        Bot& bot = *static_cast<Bot*>(event.peer->data);
        if (event.type == ENET_EVENT_TYPE_CONNECT) {
            Send(bot, Packet(Kind::Hello, "1.0", Format("bot {}", reinterpret_cast<intptr_t>(&bot))));
            Enter(bot);
        } else if (event.type == ENET_EVENT_TYPE_DISCONNECT) {
            fmt::print(stderr, "a player was lost\n");
            bot.actor = 0;
        } else {
            Take(bot, Message(BytesOf(*event.packet)));
            enet_packet_destroy(event.packet);
        }
    }
    // Whoever comes first makes the room.
    static void Enter(Bot& bot) {
        String room = Format("{}", bot.room);
        Send(bot,
             Packet(Kind::Create, room, "", PlayersPerRoom, 60'000, 60'000, nullptr, PropertyTable(), List<String>()));
    }
    // All eight players of a room ask to create it, and those who come too late get Failed and
    // join instead. Any Failed is answered with a Join, so a Join that fails is tried again too.
    void Take(Bot& bot, Message message) {
        if (message.Kind() == Kind::Failed) {
            Send(bot, Packet(Kind::Join, Format("{}", bot.room)));
        } else if (message.Kind() == Kind::Joined) {
            message.Take<String>();
            bot.actor = message.Take<int>();
            Send(bot,
                 Packet(Kind::CreateView, bot.actor * ViewsPerPlayer + 1, "PlayerVK", Vec3(), Quat(), List<Value>()));
            // A random start within the next second spreads the players out; otherwise those who
            // joined together would keep sending together.
            bot.nextStream = bot.nextEvent = Clock::now() + milliseconds(std::rand() % 1'000);
            ++Joined;
        } else if (message.Kind() == Kind::Event) {
            message.Take<int>();
            message.Take<int>();
            Note(message.Take<int64_t>());
        } else if (message.Kind() == Kind::Stream) {
            message.Take<int>();
            message.Take<ViewId>();
            // The time of sending is the first value of the first segment, just as Play writes it.
            // Whoever changes the order there must change it here.
            StreamReader state(message.Reader());
            state.NextSegment();
            Note(state.Read<int64_t>());
        }
    }
    void Note(int64_t sentAt) {
        // Sender and receiver live in the same process and read the same steady clock, so the
        // difference is a true delay. The moment of arrival decides whether a message counts, not
        // that of sending.
        if (Measure) Delays.push_back(static_cast<int32_t>(Micros() - sentAt));
    }
    void Play(Bot& bot) {
        auto now = Clock::now();
        if (now >= bot.nextStream) {
            // Steps on from the planned time, not from now, so a late pass doesn't lower the rate.
            bot.nextStream += milliseconds(100);
            // One writer serves all bots of this crowd, which works because they share a thread;
            // it has to be emptied before each use.
            _state.Clear();
            _state.Write(Micros());
            _state.EndSegment();
            for (int i = 0; i < 3; i++) _state.Write(Vec3(1.5f, 2.5f, 3.5f));
            _state.Write(Quat());
            _state.Write(false);
            _state.EndSegment();
            Send(bot, Packet(Kind::Stream, bot.actor * ViewsPerPlayer + 1, _state), false);
        }
        if (now >= bot.nextEvent) {
            bot.nextEvent += milliseconds(1'000);
            Send(bot, Packet(Kind::Event, 1, Micros(), false, false));
        }
    }

    std::vector<ENetHost*> _sockets;
    std::vector<std::unique_ptr<Bot>> _bots;
    StreamWriter _state;
};

// Fills the given number of rooms and measures them in a fixed exchange with the child: the port
// comes up, a byte goes down when the measuring begins, closing that pipe ends it, and the share
// of the core comes back. The fork comes before any thread of this run is started, since a child
// gets only the thread that called it.
void Bench(int rooms) {
    int toParent[2], toChild[2];
    if (pipe(toParent) || pipe(toChild)) return;
    int bots = rooms * PlayersPerRoom;
    pid_t child = fork();
    if (child == 0) {
        // If the child kept its own copy of the writing end, the pipe would never count as closed
        // and the host would not stop.
        close(toChild[1]);
        RunHost(toParent[1], toChild[0], bots);
    }
    uint16_t port = 0;
    if (read(toParent[0], &port, sizeof port) != sizeof port) return;

    std::atomic<bool> stop = false;
    std::vector<std::unique_ptr<Crowd>> crowds;
    std::vector<std::thread> threads;
    // Neighbouring ranges share their border, so no player is left out or taken twice: 0 to 160,
    // 160 to 320 and so on for 800.
    for (int i = 0; i < Threads; i++)
        crowds.push_back(std::make_unique<Crowd>(port, bots * i / Threads, bots * (i + 1) / Threads));
    for (auto& crowd : crowds) threads.emplace_back([&] { crowd->Run(stop); });
    auto joined = [&] {
        int count = 0;
        for (auto& crowd : crowds) count += crowd->Joined;
        return count;
    };
    // Waits for at most 20 s; whether everybody came is checked after the run.
    for (int i = 0; i < 200 && joined() < bots; i++) std::this_thread::sleep_for(milliseconds(100));
    // Longer than the second over which the players' first messages are spread, so all who have
    // joined are sending by then.
    std::this_thread::sleep_for(Warmup);
    if (write(toChild[1], "", 1) != 1) return;
    for (auto& crowd : crowds) crowd->Measure = true;
    std::this_thread::sleep_for(Measured);
    for (auto& crowd : crowds) crowd->Measure = false;
    close(toChild[1]);
    double share = 0;
    // Blocks until the host has worked out its share. The players stop only afterwards, so the
    // load lasts to the end of the host's span.
    if (read(toParent[0], &share, sizeof share) != sizeof share) return;
    stop = true;
    for (auto& thread : threads) thread.join();
    waitpid(child, nullptr, 0);

    std::vector<int32_t> delays;
    for (auto& crowd : crowds) delays.insert(delays.end(), crowd->Delays.begin(), crowd->Delays.end());
    if (joined() < bots || delays.empty()) {
        fmt::print(stderr, "only {} of {} players joined\n", joined(), bots);
        std::exit(1);
    }
    std::ranges::sort(delays);
    fmt::print("rooms{}_worst_ms {:.1f} ms\n", rooms, delays.back() / 1000.0);
    // For 1,000 delays this is index 990. The index stays below the size, and the list is known
    // not to be empty here.
    fmt::print("rooms{}_p99_ms {:.1f} ms\n", rooms, delays[delays.size() * 99 / 100] / 1000.0);
    fmt::print("rooms{}_messages {:.0f} 1/s\n", rooms, static_cast<double>(delays.size()) * 1'000 / Measured.count());
    fmt::print("rooms{}_host_core {:.0f} %\n", rooms, share);
}

} // namespace

int main() {
    Log::SetConsole(false);
    sched_param first{.sched_priority = 1}; // where allowed: other programs are not what this measures
    sched_setscheduler(0, SCHED_FIFO, &first);
    // Threads and child processes inherit this choice of cores, so it comes before the first
    // Bench; RunHost then moves itself to the last core.
    UseCores(false);
    Bench(100);
    Bench(400);
}
