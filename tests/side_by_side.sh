# Runs many jobs, as many at once as there are cores. One line says how far they are; only a job that fails speaks.
folder=$(mktemp -d)  # for all that they write
stop() {
    local job
    for job in $(jobs -p); do kill -KILL -- "-$job" || kill -KILL "$job"; done  # also what the job has started
    wait
    rm -rf "$folder"
}
trap 'stop 2>/dev/null' EXIT

declare -A after  # after[JOB]: the names of those that begin once it has passed; after[nothing]: that begin at once

side_by_side() {  # WHAT COMMAND: called with the name of each job; it ends with "exec timeout", to lead a group
    local waiting=(${after[nothing]}) all cores ended passed=0 erase id job log
    local -A running
    all=$(wc -w <<<"${after[*]}")
    cores=$(nproc)
    [ -t 1 ] && erase=$'\e[A\e[K' && echo
    SECONDS=0
    for ((ended = 0; ; ended++)); do
        while ((${#waiting[@]} > 0 && ${#running[@]} < cores)); do
            job=${waiting[-1]}
            unset 'waiting[-1]'
            "$2" "$job" >"$folder/${job//\//-}.log" 2>&1 &
            running[$!]=$job
        done
        if [ -t 1 ] || ((${#running[@]} == 0 || ended * 5 / all > (ended - 1) * 5 / all)); then
            echo "$erase$ended of $all $1 in $SECONDS s"
        fi
        ((${#running[@]} > 0)) || break

        if wait -n -p id; then
            ((passed += 1))
            waiting+=(${after[${running[$id]}]})
        else
            log=$folder/${running[$id]//\//-}.log
            echo -n "$erase"
            grep -avx '[0-9]* passed, [0-9]* failed' "$log"  # all are counted below
            echo
        fi
        unset "running[$id]"
    done
    echo "$passed passed, $((all - passed)) failed"
    ((all > 0 && passed == all))
}
