/*
 * Passes searches to a worker thread and brings their results back through two queues under one
 * lock. `RequestPathfind` fills the first, the worker takes all that is waiting and searches
 * without the lock, and `OnFrame` delivers from the second. One worker keeps the order of
 * requests, so the front of `askedIn` belongs to the front of the finished jobs. `EndThread` must
 * join the worker before it touches the queues.
 */
#include "game/battle/navigation/PathfindMaster.h"

#include "engine/core/App.h"
#include "engine/core/Time.h"

#include <condition_variable>
#include <deque>
#include <thread>

using namespace engine;

COMPONENT(PathfindMaster)

struct PathfindMaster::Worker {
    std::mutex lock; // of both queues
    std::condition_variable_any changed;
    std::vector<Pathfinder> _activeJobs;
    std::deque<Pathfinder> _finishedJobs;
    std::deque<int> askedIn; // the frame of each undelivered request; main thread only
    bool failedToStart = false;
    // Stays the last member: it is destroyed first, and its destructor stops and joins the thread
    // while the lock and queues that the thread uses still exist.
    std::jthread _workerThread;

    void Run(std::stop_token stop);
};

void PathfindMaster::Worker::Run(std::stop_token stop) {
    std::vector<Pathfinder> jobs;
    std::unique_lock held(lock);
    // The wait also ends on a stop request, and it returns true if jobs are waiting even then,
    // hence the second check.
    while (changed.wait(held, stop, [this] { return !_activeJobs.empty(); }) && !stop.stop_requested()) {
        jobs.swap(_activeJobs);
        held.unlock();
        // After a stop request the rest of the batch is passed on without being searched.
        for (Pathfinder& job : jobs)
            if (!stop.stop_requested()) job.FindPath();
        held.lock();
        std::ranges::move(jobs, std::back_inserter(_finishedJobs));
        jobs.clear();
        changed.notify_all();
    }
}

PathfindMaster::PathfindMaster() : _worker(std::make_unique<Worker>()) {}
// Defined here because `unique_ptr` needs the complete `Worker` to delete it, and the header only
// declares it.
PathfindMaster::~PathfindMaster() = default;

void PathfindMaster::OnCreated() { _instance = this; }

void PathfindMaster::OnStarted() {
    try {
        _worker->_workerThread = std::jthread([worker = _worker.get()](std::stop_token stop) { worker->Run(stop); });
        Log::Info("Thread started : {}", Time::Real);
    } catch (const std::system_error& error) {
        Log::Error("The path finder's thread did not start, so bots will find no paths: {}", error.what());
        _worker->failedToStart = true;
    }
}

void PathfindMaster::RequestPathfind(Node* start, Node* target, PathfindingJobComplete completeCallback) {
    Pathfinder job(start, target, std::move(completeCallback));
    _worker->askedIn.push_back(Time::FrameNumber);
    std::lock_guard held(_worker->lock);
    // Without a thread the job counts as finished at once, so its callback still comes, with an
    // empty path.
    if (_worker->failedToStart)
        _worker->_finishedJobs.push_back(std::move(job));
    else
        _worker->_activeJobs.push_back(std::move(job));
    _worker->changed.notify_all();
}

void PathfindMaster::OnFrame() {
    Worker& worker = *_worker;
    // Frame numbers only grow, so this counts the requests of earlier frames. With requests from
    // frames 7, 7 and 8, two are due in frame 8, and the third waits for the next frame even if it
    // is finished.
    auto due =
        static_cast<size_t>(std::ranges::lower_bound(worker.askedIn, Time::FrameNumber) - worker.askedIn.begin());
    if (due == 0) return;

    _delivering.clear();
    {
        std::unique_lock held(worker.lock);
        // Stepped time waits for every due answer. Otherwise the loop below takes what is ready
        // and leaves the rest for a later frame.
        if (App::Options().stepped && worker._workerThread.joinable())
            worker.changed.wait(held, [&] { return worker._finishedJobs.size() >= due; });
        for (; due > 0 && !worker._finishedJobs.empty(); --due) {
            _delivering.push_back(std::move(worker._finishedJobs.front()));
            worker._finishedJobs.pop_front();
            worker.askedIn.pop_front();
        }
    }
    // Called after the lock is released: a callback may request another path, and that takes the
    // same lock.
    for (const Pathfinder& job : _delivering) job.NotifyComplete();
}

void PathfindMaster::EndThread() {
    if (!_worker->_workerThread.joinable()) return;
    Log::Info("Trying to abort");
    try {
        // This wakes a waiting worker, but a search already running goes on to its end, and `join`
        // waits for it.
        _worker->_workerThread.request_stop();
        _worker->_workerThread.join();
    } catch (const std::system_error&) {
        Log::Error("Aborting thread failed");
    }
    _worker->_activeJobs.clear();
    _worker->_finishedJobs.clear();
    _worker->askedIn.clear();
}

void PathfindMaster::OnDestroyed() { EndThread(); }
